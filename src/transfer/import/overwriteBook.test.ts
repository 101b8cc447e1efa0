import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { PageLogModel } from "@/model/books/PageLogModel";
import { PurchaseModel } from "@/model/books/PurchaseModel";
import { ReadPauseModel } from "@/model/books/ReadPauseModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import type { ReadStatus } from "@/model/books/ReadStatus";
import { RentalModel } from "@/model/books/RentalModel";
import { localizedDateFormat } from "@/text/dates";
import { overwriteBook } from "./overwriteBook";

const time = (day: string, hour = 0) => (day ? new Date(`${day}T00:00`).getTime() + hour * 3_600_000 : 0);

/** "DONE 2023-01-05~2023-02-10 300": status, days and page; a reading with a "+" has a session on its first day. */
function readingsOf(texts: readonly string[]): ReadRecordModel[] {
  return texts.map((text, index) => {
    const [, status, start = "", end = "", page, hasSession] = /(\w+) (.*)~(\S*) (\d+)(\+?)/.exec(text)!;
    const pageLogList = hasSession
      ? [new PageLogModel({ page: Number(page), createdAt: time(start, 20) })]
      : [];
    const days = { start: time(start), end: time(end) };
    const place = { page: Number(page), totalPage: 300, pageLogList };
    return new ReadRecordModel({ nth: index + 1, status: status as ReadStatus, ...days, ...place });
  });
}

const day = (value: number) => (value > 0 ? localizedDateFormat("yyyy-MM-dd")(new Date(value)) : "");

const textOf = ({ status, start, end, page, pageLogList }: ReadRecordModel) =>
  `${status} ${day(start)}~${day(end)} ${page}${pageLogList.length > 0 ? "+" : ""}`;

const again = "DONE 2023-01-05~2023-02-10 300";

test("what the reader has said of a reading since it came holds against the list", () => {
  const listed = () =>
    new ReadRecordModel({ status: "DONE", end: time("2024-03-01"), star: 4, comment: "Good" });
  const book = new BookModel("Tides", { totalPage: 300, reads: [listed()] });
  const said = () => {
    const [read] = overwriteBook(book, { reads: [listed()] }).reads;
    return [read!.star, read!.comment];
  };
  book.reads[0]!.star = 0;
  expect(said()).toEqual([4, "Good"]);
  book.reads[0]!.finish(book, { star: 5, comment: "Better than I thought" }, false);
  book.reads[0]!.updatedAt++;
  expect(said()).toEqual([5, "Better than I thought"]);
});

test.each([
  ["entered", 0, "2025-06-15", ["DONE 2024-01-02~2024-05-08 300", "DONE ~2025-06-15 300"]],
  ["corrected", 1, "2024-05-20", ["DONE ~ 300", "DONE 2024-01-02~2024-05-20 300"]],
])("a day that the reader has %s since holds against the same list", (_, index, end, joined) => {
  const listed = () => readingsOf(["DONE ~ 300", "DONE 2024-01-02~2024-05-08 300"]);
  const book = new BookModel("Tides", { totalPage: 300, reads: listed() });
  Object.assign(book.reads[index]!, { end: time(end), updatedAt: Date.now() + 1 });
  book.settleReads();
  expect(overwriteBook(book, { totalPage: 300, reads: listed() }).reads.map(textOf)).toEqual(joined);
});

test("a reading that the reader has moved to another year is known by its words", () => {
  const listed = () => Object.assign(readingsOf([again])[0]!, { comment: "A wonder" });
  const moved = Object.assign(listed(), { start: time("2021-01-05"), end: time("2021-02-10") });
  moved.updatedAt++;
  const { reads } = overwriteBook(new BookModel("Tides", { reads: [moved] }), { reads: [listed()] });
  expect(reads.map(({ end }) => day(end))).toEqual(["2021-02-10"]);
});

test.each<[string, { mine: string[]; told: string[]; joined: string[] }]>([
  [
    "an old one says nothing of what is read now",
    {
      mine: ["READING 2026-03-05~ 100+"],
      told: ["DONE 2020-01-05~2020-02-10 300"],
      joined: ["DONE 2020-01-05~2020-02-10 300", "READING 2026-03-05~ 100+"],
    },
  ],
  [
    "nor does one without days",
    {
      mine: ["READING 2026-03-05~ 100+"],
      told: ["DONE ~ 300"],
      joined: ["DONE ~ 300", "READING 2026-03-05~ 100+"],
    },
  ],
  [
    "a book that is being read once more",
    { mine: [again, "READING ~ 0"], told: [again, "READING ~ 0"], joined: [again, "READING ~ 0"] },
  ],
  [
    "a book that was finished before is being read once more",
    { mine: [again], told: [again, "READING ~ 20"], joined: [again, "READING ~ 20"] },
  ],
  [
    "a reading of which the reader had not told",
    { mine: [again], told: ["DONE ~ 300", again], joined: ["DONE ~ 300", again] },
  ],
  [
    "a reading of which the list doesn't know, and the other way round",
    {
      mine: [again, "DONE 2024-03-05~2024-04-02 300"],
      told: ["DONE ~ 300", again],
      joined: ["DONE ~ 300", again, "DONE 2024-03-05~2024-04-02 300"],
    },
  ],
  [
    "a reading that began before the last one of the list goes on from its page",
    {
      mine: ["READING 2018-05-05~ 20"],
      told: ["DONE ~ 300", "DONE ~2025-02-10 300"],
      joined: ["DONE ~ 300", "READING 2018-05-05~ 20", "DONE ~2025-02-10 300"],
    },
  ],
  [
    "a reading that was paused since",
    { mine: ["PAUSE 2026-03-05~ 30"], told: ["READING 2026-03-05~ 50"], joined: ["PAUSE 2026-03-05~ 30"] },
  ],
  ["a reading that was finished since", { mine: [again], told: ["READING 2023-01-05~ 50"], joined: [again] }],
  [
    "a reading that was finished elsewhere",
    { mine: ["READING 2023-01-05~ 50"], told: [again], joined: [again] },
  ],
  [
    "a start that lies behind a session",
    {
      mine: ["READING 2026-03-05~ 30+"],
      told: ["READING 2026-03-09~ 0"],
      joined: ["READING 2026-03-05~ 30+"],
    },
  ],
])("a list meets readings that are there: %s", (_, { mine, told, joined }) => {
  const reads = readingsOf(mine);
  const stored = new BookModel("Tides", { totalPage: 300, reads, curPage: reads.at(-1)!.page });
  const book = overwriteBook(stored, { totalPage: 300, reads: readingsOf(told) });
  expect(book.reads.map(textOf)).toEqual(joined);
  expect(book.curPage).toBe(book.latestRead()!.page);
});

test("what the reader said of a book at its end holds against a list of before", () => {
  const readingOf = (status: ReadStatus, star: number, comment: string) => ({
    reads: [new ReadRecordModel({ status, star, comment, start: time("2026-03-05"), bookType: "eBook" })],
  });
  const stored = new BookModel("Tides", readingOf("GIVE_UP", 1, "No"));
  const { reads } = overwriteBook(stored, readingOf("READING", 4, "So far so good"));
  expect(reads).toMatchObject([{ status: "GIVE_UP", star: 1, comment: "No" }]);
});

test("pauses, and the hours of purchases and loans, stay when a list tells of them without", () => {
  const pauses = [
    new ReadPauseModel({ start: time("2026-03-06", 9), end: time("2026-03-07", 9) }),
    new ReadPauseModel({ start: time("2026-03-09", 9) }),
  ];
  const reading = { status: "PAUSE", start: time("2026-03-05") } as const;
  const bookOf = (hour: number, readPauseList?: ReadPauseModel[]) => ({
    reads: [new ReadRecordModel({ ...reading, readPauseList })],
    purchases: [new PurchaseModel({ purchasedAt: time("2026-03-01", hour) })],
    rentals: [new RentalModel({ rentalAt: time("2026-02-01"), returnedAt: time("2026-02-15", hour) })],
  });
  const book = overwriteBook(new BookModel("Tides", bookOf(20, pauses)), bookOf(0));
  expect(book.reads[0]).toMatchObject({ status: "PAUSE", readPauseList: pauses });
  expect(book.purchases[0]!.purchasedAt).toBe(time("2026-03-01", 20));
  expect(book.rentals[0]!.returnedAt).toBe(time("2026-02-15", 20));
});

test("purchases, tags and collections that came since a list was brought in stay when it comes again", () => {
  const bought = (date: string, price: number, memo = "") =>
    new PurchaseModel({ purchasedAt: time(date), price, memo });
  const stored = new BookModel("Tides", {
    tags: "#sea #mine",
    collectionKeys: ["attic", "mine"],
    purchases: [bought("2025-01-05", 10, "a present"), bought("2026-03-05", 5)],
  });
  const told = { tags: "#sea", collectionKeys: ["attic"], purchases: [bought("2025-01-05", 12)] };
  const book = overwriteBook(stored, told);
  book.settle();
  expect(book).toMatchObject({ tags: "#sea #mine", collectionKeys: ["attic", "mine"] });
  expect(book.purchases.map(({ price, memo }) => `${price} ${memo}`)).toEqual(["12 a present", "5 "]);
});
