import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { ReadTimerLogModel } from "@/model/books/ReadTimerLogModel";
import { RentalModel } from "@/model/books/RentalModel";
import { addDays } from "@/model/calendarDays";
import { CollectionModel } from "@/model/groups/CollectionModel";
import { NoteCommentModel } from "@/model/notes/NoteCommentModel";
import { NoteModel } from "@/model/notes/NoteModel";
import { plainTextContent } from "@/model/notes/noteContent";
import { memoryServices } from "@/storage/testing/memoryServices";
import { engineOfTexts } from "@/text/texts";
import type { ExportRow } from "./BookExportInfo";
import { BookExportInfoBuilder } from "./BookExportInfoBuilder";

const readTexts = (folder: string) => JSON.parse(readFileSync(`public/res/${folder}/en.json`, "utf8"));
engineOfTexts.addResourceBundle("en", "app", readTexts("langs"));
engineOfTexts.addResourceBundle("en", "short", readTexts("lib_langs"));

const OPTIONS = {
  containsNoteList: true,
  containsNoteItemPage: true,
  containsNoteItemDate: false,
  containsNoteItemType: true,
  noteSortType: "PAGE_DESC",
};

/** "Loans #1: Overdue" of each value that there is. */
const textsOf = (row: ExportRow) =>
  row.flatMap(({ title, items }) =>
    items.filter(({ value }) => value).map((item) => `${title}: ${item.label} ${item.value}`),
  );

test("a book is told in words, with its readings and loans", async () => {
  const { books, collections } = await memoryServices();
  const attic = await collections.addNew(new CollectionModel("Attic"));
  const lent = (days: number) =>
    new RentalModel({ rentalAt: addDays(new Date(), -days).getTime(), days: 10, from: "Ann" });
  const read = new ReadRecordModel({
    status: "DONE",
    star: 4.5,
    start: new Date(2025, 0, 5).getTime(),
    readTimerList: [new ReadTimerLogModel({ elapsedSec: 3700 })],
  });
  const book = new BookModel("Tides", {
    authors: ["Kim", "Lee"],
    totalPage: 320,
    collectionKeys: ["gone", attic.key],
    reads: [read],
    rentals: [lent(11), lent(10)],
  });
  const [info] = await new BookExportInfoBuilder(OPTIONS).build([await books.addNew(book)]);
  const told = textsOf(info!.book);
  expect(told).toEqual(
    expect.arrayContaining([
      "The book: Authors Kim,Lee",
      "The book: Total pages 320 pages",
      "The book: Collections Attic",
      "The book: Status Finished",
      "Reading 1: Dates 1/5/2025 ~ ",
      "Reading 1: Rating 4.5",
      "Reading 1: Reading time 1 h 1 min",
      "Loans #1: Returned on Overdue",
      "Loans #1: Number of days 10 days",
    ]),
  );
  expect(told.filter((text) => text.startsWith("Loans #2: Returned"))).toEqual([]);
  expect(info).toMatchObject({ notes: [], images: [] });
});

test("the notes of a book come in the chosen order, with what the reader wants to see of them", async () => {
  const { books, notes } = await memoryServices();
  const book = await books.addNew(new BookModel("Tides"));
  const images = ["verolind_data/images/notes/1.jpg"];
  const note = (page: number, fields: object) =>
    notes.addNew(new NoteModel({ bid: book.key, page, ...fields }));
  await note(5, {
    contentQuill: plainTextContent(" A passage "),
    comments: [new NoteCommentModel({ content: "Yes" })],
  });
  await note(70, { type: "THOUGHT", images });
  await notes.addNew(new NoteModel({ bid: "another" }));

  const [info] = await new BookExportInfoBuilder(OPTIONS).build([book]);
  expect(info!.notes.map(textsOf)).toEqual([
    ["Note: Page p. 70", "Note: Type Thought", "Pictures #1: Picture 1 notes/1.jpg"],
    ["Note: Page p. 5", "Note: Type Passage", "Note: Text A passage", "Comments #1: Comment 1 Yes"],
  ]);
  expect(info!.images).toEqual(images);

  const [withoutNotes] = await new BookExportInfoBuilder({ ...OPTIONS, containsNoteList: false }).build([
    book,
  ]);
  expect(withoutNotes).toMatchObject({ notes: [], images: [] });
});

test("a note keeps its own unit when the book has got another one, and one without a place has none", async () => {
  const { books, notes } = await memoryServices();
  const book = await books.addNew(new BookModel("Tides", { pageType: "PERCENT", totalPage: 100 }));
  for (const page of [150, 0]) await notes.addNew(new NoteModel({ bid: book.key, page, totalPage: 300 }));
  const [info] = await new BookExportInfoBuilder(OPTIONS).build([book]);
  expect(info!.notes.map(textsOf)).toEqual([
    ["Note: Page p. 150", "Note: Type Passage"],
    ["Note: Type Passage"],
  ]);
});
