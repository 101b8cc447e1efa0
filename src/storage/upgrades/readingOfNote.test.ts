/*
 * Checks which reading a note is given to, by the time at which it was written.
 */
import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { readingOfNote } from "./readingOfNote";

const day = (date: number, hour = 12) => new Date(2026, 0, date, hour).getTime();
const reading = (nth: number, start: number, end: number) =>
  new ReadRecordModel({ nth, start: day(start), end: day(end), status: "DONE" });

// On day 22 readings 2 and 3 both run, and the later in the list wins. Day 15 lies in none, so the
// last one begun before it counts.
test.each([
  ["on the last day, after the end", day(10, 23), 1],
  ["between two readings", day(15), 1],
  ["during both of two readings", day(22), 3],
  ["before the first", day(1), 1],
  ["after the last", day(30), 3],
])("a note written %s", (_, writtenAt, nth) => {
  const book = new BookModel("", { reads: [reading(1, 5, 10), reading(2, 20, 25), reading(3, 21, 24)] });
  expect(readingOfNote(book, writtenAt)?.nth).toBe(nth);
  expect(readingOfNote(new BookModel(), writtenAt)).toBeNull();
});
