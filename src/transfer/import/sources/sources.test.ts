import { expect, test, vi } from "vitest";
import type { BookType } from "@/model/books/BookType";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import type { ReadStatus } from "@/model/books/ReadStatus";
import { localizedDateFormat } from "@/text/dates";
import type { ImportedBook } from "../ImportRow";
import { ImportTable } from "../ImportTable";
import { readImportedBooks } from "../readImportedBooks";
import { bookFlib } from "./bookFlib";
import { bookjuk } from "./bookjuk";
import type { CsvImportSource } from "./CsvImportSource";
import { dailyBookPro } from "./dailyBookPro";
import { goodReads } from "./goodReads";
import { handyLibrary } from "./handyLibrary";
import { libroPlus } from "./libroPlus";
import { myLibrary } from "./myLibrary";
import { readingAThousandBooks } from "./readingAThousandBooks";
import { sample } from "./sample";
import { storyGraph } from "./storyGraph";

/** Reads rows that hold the given fields, with the words of the source and those that the reader has mapped. */
function read(source: CsvImportSource, ...rows: Record<string, string>[]): ImportedBook[] {
  const fields = Object.keys(source.columns);
  const records = rows.map((row) => fields.map((field) => row[field] ?? ""));
  const table = new ImportTable(
    [fields.map((field) => source.columns[field]![0]!), ...records],
    source.columns,
  );
  return readImportedBooks(table, source, {
    bookTypes: new Map<string, BookType>(Object.entries(source.bookTypes ?? {})),
    statuses: new Map<string, ReadStatus>([...Object.entries(source.statuses ?? {}), ["left", "GIVE_UP"]]),
    dateFormat: source.dateFormat ?? "slash_yyyyMMdd",
  }).books;
}

const day = (time: number) => (time > 0 ? localizedDateFormat("y/M/d")(new Date(time)) : "");

/** "1 DONE 2023/1/5~2023/2/10 4.5 Good": number, status, days, stars and comment. */
const textOf = ({ nth, status, start, end, star, comment }: ReadRecordModel) =>
  `${nth} ${status} ${day(start)}~${day(end)} ${star || ""} ${comment ?? ""}`.trimEnd();

const G = goodReads;
const ended = { start: "2023/01/05", end: "2023/02/10", star: "4", comment: "Good" };

test.each<[string, CsvImportSource, Record<string, string>, string[]]>([
  ["read", sample, { ...ended, status: "Read" }, ["1 DONE 2023/1/5~2023/2/10 4 Good"]],
  ["being read", sample, { start: "2023/01/05", status: "Reading" }, ["1 READING 2023/1/5~"]],
  ["given up", sample, { ...ended, status: "Gave up" }, ["1 GIVE_UP 2023/1/5~2023/2/10 4 Good"]],
  ["not read", sample, { status: "To read" }, []],
  ["a status that nobody mapped", sample, { status: "?" }, []],
  [
    "read twice, added later than read",
    G,
    { ...ended, start: "2023/03/01", nth: "2", status: "read" },
    ["1 DONE ~", "2 DONE ~2023/2/10 4 Good"],
  ],
  ["read without a count", G, { status: "read" }, ["1 DONE ~"]],
  [
    "being read for the first time",
    G,
    { start: "2023/01/05", nth: "1", status: "currently-reading" },
    ["1 READING 2023/1/5~"],
  ],
  [
    "being read again",
    G,
    { ...ended, nth: "1", status: "currently-reading" },
    ["1 DONE 2023/1/5~2023/2/10 4 Good", "2 READING ~"],
  ],
  ["given up on a day", G, { ...ended, nth: "1", status: "left" }, ["1 GIVE_UP 2023/1/5~2023/2/10 4 Good"]],
  [
    "from one day to another",
    storyGraph,
    { ...ended, end: "2023/01/05-2023/02/10", nth: "1", status: "read" },
    ["1 DONE 2023/1/5~2023/2/10 4 Good"],
  ],
  [
    "days the wrong way round",
    storyGraph,
    { end: "2023/02/10-2023/01/05", nth: "1", status: "read" },
    ["1 DONE 2023/2/10~2023/2/10"],
  ],
  [
    "in a month",
    storyGraph,
    { end: "2023/02", nth: "1", status: "read", star: "3.8" },
    ["1 DONE 2023/2/1~2023/2/1 3.5"],
  ],
  [
    "not finished",
    storyGraph,
    { end: "2023/02/10", nth: "0", status: "did-not-finish" },
    ["1 GIVE_UP 2023/2/10~2023/2/10"],
  ],
  ["rated", handyLibrary, { star: "3.8", comment: "<b>Good</b><br/>I <3 it" }, ["1 DONE ~ 4 Good\nI <3 it"]],
  ["only owned", handyLibrary, {}, []],
  [
    "in a period",
    myLibrary,
    { status: "Yes", ReadingPeriods: "05/01/2023 - 10/02/2023" },
    ["1 DONE 2023/1/5~2023/2/10"],
  ],
  ["rated in Korean", libroPlus, { status: "읽었음", star: "3.8" }, ["1 DONE ~ 3.5"]],
  ["on a day among words", readingAThousandBooks, { end: "완독: 2023/02/10 (금)" }, ["1 DONE ~2023/2/10"]],
  [
    "three times",
    bookFlib,
    { start: "2023-01-05", end: "2023-02-10", nth: "3", star: "4.3" },
    ["1 DONE ~", "2 DONE ~", "3 DONE 2023/1/5~2023/2/10 4.5"],
  ],
  ["begun", bookFlib, { cur_page: "10" }, ["1 READING ~"]],
  ["untouched", bookFlib, {}, []],
  ["with a comment", dailyBookPro, { status: "읽  음", star: "5", comment: "좋다" }, ["1 DONE ~ 5 좋다"]],
  [
    "days alone",
    bookjuk,
    { status: "읽은 책", start: "2023-01-05", end: "2023-02-10" },
    ["1 DONE 2023/1/5~2023/2/10"],
  ],
  [
    "a count beyond all measure",
    G,
    { status: "read", nth: "9999999999" },
    Array.from({ length: 100 }, (_, i) => `${i + 1} DONE ~`),
  ],
])("readings: %s", (_, source, row, expected) => {
  expect(read(source, row)[0]!.fields.reads!.map(textOf)).toEqual(expected);
});

test("a book has what its row tells", () => {
  const common = {
    title: "Tides",
    isbn: "979-11-85-x",
    total_page: "1,320.0",
    tags: "Science fiction, #sea,,",
  };
  const [tides] = read(sample, {
    ...common,
    author: "Kim, Lee,",
    book_type: "E-Book",
    status: "Read",
    image: "https://a.org/1.jpg",
  });
  expect(tides!.fields).toMatchObject({
    isbn: "9791185X",
    authors: ["Kim", "Lee"],
    bookType: "eBook",
    tags: "#Sciencefiction #sea",
    totalPage: 1320,
    realTotalPage: 1320,
    curPage: 1320,
    image: "https://a.org/1.jpg",
  });
  // A path would name a file of another record.
  const [other] = read(sample, { image: "verolind_data/images/notes/1.jpg" });
  expect(other!.fields).toMatchObject({ image: "", authors: [], totalPage: 0, bookType: "paperBook" });

  const [shelved] = read(handyLibrary, {
    author: "Kim, Ann; Lee",
    BookShelf: "Attic",
    publication_date: "12-04-1999",
  });
  expect(shelved).toMatchObject({
    collections: ["Attic"],
    fields: { authors: ["Kim, Ann", "Lee"], publicationDate: "1999/04/12" },
  });
  expect(read(goodReads, { publication_date: "1999" })[0]!.fields.publicationDate).toBe("1999");
  expect(
    read(dailyBookPro, { eBook: "1", tags: "소설 역사", publication_date: "20230110" })[0]!.fields,
  ).toMatchObject({
    bookType: "eBook",
    tags: "#소설 #역사",
    publicationDate: "2023/01/10",
  });

  const bought = read(
    libroPlus,
    { price: "15,000" },
    { price: "15000", from: "서점" },
    { from: "서점", purchased_at: "20230110" },
  );
  expect(bought.map(({ fields }) => fields.purchases!.map(({ from, price }) => [from, price]))).toEqual([
    [],
    [["서점", 15000]],
    [["서점", 0]],
  ]);
});

test("the books keep the order of the file", () => {
  vi.setSystemTime(1_700_000_000_000);
  expect(read(sample, {}, {}, {}).map(({ fields }) => fields.createdAt! - Date.now())).toEqual([-3, -2, -1]);
  vi.useRealTimers();
});

test("each reading of a book was made at a time of its own: it tells them apart where the list has no days", () => {
  const [book] = read(storyGraph, { title: "Emma", status: "currently-reading", nth: "2" });
  const times = book!.fields.reads!.map(({ createdAt }) => createdAt);
  expect(new Set(times).size).toBe(3);
});
