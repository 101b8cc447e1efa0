import { expect, test } from "vitest";
import { BookModel } from "../books/BookModel";
import { ReadRecordModel } from "../books/ReadRecordModel";
import { KeyedRecord } from "../KeyedRecord";
import type { FieldsOf } from "../mapFields";
import { NoteModel } from "./NoteModel";
import { notesOfChangedBook } from "./notesOfChangedBook";

const pages = { pageType: "PAGE", totalPage: 300 } as const;
const percent = { pageType: "PERCENT", totalPage: 100 } as const;

type Reading = [nth: number, createdAt: number, start: number];

const book = (readings: Reading[], form: FieldsOf<BookModel> = pages) => {
  const reads = readings.map(
    ([nth, createdAt, start]) => new ReadRecordModel({ nth, createdAt, start, ...form }),
  );
  return new BookModel("Emma", { reads, ...form });
};

/** Each note on page 150, by the number of its reading. */
const notes = [0, 1, 2].map(
  (readNth) => new KeyedRecord(String(readNth), new NoteModel({ readNth, page: 150, ...pages })),
);

test.each<[string, BookModel, BookModel, string[]]>([
  [
    "a reading that is gone takes its notes along",
    book([
      [1, 5, 10],
      [2, 6, 20],
    ]),
    book([[1, 6, 20]]),
    ["-1", "2:1/150"],
  ],
  [
    "a corrected start changes nothing",
    book([
      [1, 5, 10],
      [2, 6, 20],
    ]),
    book([
      [1, 5, 11],
      [2, 6, 20],
    ]),
    [],
  ],
  [
    "without its time of making, a reading is known by its start",
    book([
      [1, 5, 10],
      [2, 6, 20],
    ]),
    book([[1, 7, 20]]),
    ["-1", "2:1/150"],
  ],
  [
    "readings that were made in one go",
    book([
      [1, 5, 10],
      [2, 5, 20],
    ]),
    book([[1, 5, 20]]),
    ["-1", "2:1/150"],
  ],
  [
    "a reading from elsewhere comes before",
    book([[1, 5, 10]]),
    book([
      [1, 4, 9],
      [2, 5, 10],
    ]),
    ["0:1/150", "1:2/150"],
  ],
  ["a first reading in another form", book([]), book([[1, 5, 10]], percent), ["0:1/50"]],
  [
    "the unit changes while the book is read again",
    book([
      [1, 5, 10],
      [2, 6, 20],
    ]),
    book(
      [
        [1, 5, 10],
        [2, 6, 20],
      ],
      percent,
    ),
    ["2:2/50"],
  ],
  ["the unit changes before the first reading", book([]), book([], percent), ["0:0/50", "1:1/50", "2:2/50"]],
])("%s", (_, before, after, expected) => {
  const { changed, gone } = notesOfChangedBook(before, after, notes);
  expect([
    ...gone.map(({ key }) => `-${key}`),
    ...changed.map(({ key, value }) => `${key}:${value.readNth}/${value.page}`),
  ]).toEqual(expected);
  expect(notes.map(({ value }) => [value.readNth, value.page])).toEqual([0, 1, 2].map((nth) => [nth, 150]));
  const again = notesOfChangedBook(after, after, changed);
  expect(again).toEqual({ changed: [], gone: [] });
});
