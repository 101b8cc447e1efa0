/*
 * Checks which wording and which number a book's readings lead to, using short texts of its own in
 * place of the app's.
 */
import { afterAll, expect, test } from "vitest";
import { engineOfTexts } from "@/text/texts";
import { BookModel } from "./BookModel";
import { ReadRecordModel } from "./ReadRecordModel";
import type { ReadStatus } from "./ReadStatus";
import { doneOrdinalText, readCountText } from "./readCountText";

const texts = {
  "books.readCount.zero": "not read",
  "books.readCount.one": "first time",
  "books.readCount.other": "{0} time",
  "books.readDone.one": "first finish",
  "books.readDone.other": "{0} finish",
};
for (const language of ["en", "de"]) engineOfTexts.addResourceBundle(language, "app", texts);
// The language is shared state of the text engine, and the test ends in German.
afterAll(() => engineOfTexts.changeLanguage("en"));

/**
 * Readings are numbered from 1 in the order given, which the ordinals rely on.
 */
function bookRead(...statuses: ReadStatus[]): BookModel {
  return new BookModel("Emma", {
    reads: statuses.map((status, index) => new ReadRecordModel({ nth: index + 1, status })),
  });
}

test("the number of readings is told as the language counts them off", async () => {
  const books = [
    bookRead(),
    bookRead("READING"),
    bookRead("DONE", "READING"),
    bookRead("DONE", "GIVE_UP", "DONE"),
    bookRead("PAUSE"),
    bookRead(...Array<ReadStatus>(11).fill("DONE")),
  ];
  // A reading in progress gives its own number, so one after a finished one is the 2nd time.
  // Otherwise only finished ones count: the one given up between two leaves the 2nd finish, and a
  // lone paused one leaves no text.
  expect(books.map(readCountText)).toEqual([
    "not read",
    "first time",
    "2nd time",
    "2nd finish",
    "",
    "11th finish",
  ]);

  // The first reading was given up, so the reading numbered 2 is the first finish.
  const book = bookRead("GIVE_UP", "DONE", "DONE", "DONE");
  expect(book.reads.slice(1).map((read) => doneOrdinalText(book, read))).toEqual([
    "first finish",
    "2nd finish",
    "3rd finish",
  ]);
  await engineOfTexts.changeLanguage("de");
  expect(doneOrdinalText(book, book.reads[3]!)).toBe("3 finish");
});
