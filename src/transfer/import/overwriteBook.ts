import { BookModel } from "@/model/books/BookModel";
import { PurchaseModel } from "@/model/books/PurchaseModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { isOpen } from "@/model/books/ReadStatus";
import { RentalModel } from "@/model/books/RentalModel";
import { greatestBy } from "@/model/greatestBy";
import { matchItems } from "@/model/matchItems";
import { joinWords } from "@/model/words";
import { factsOf } from "./factsOf";
import type { ImportedBook } from "./ImportRow";
import { dayOf, isSameDay, joinReads } from "./joinReads";

/**
 * Takes over what a file tells. What it says nothing about (a cover, a series, the sessions of a reading) stays, and so do
 * readings, purchases, loans, tags and collections that came since.
 */
export function overwriteBook(stored: BookModel, told: ImportedBook["fields"]): BookModel {
  const { createdAt, curPage, reads = [], purchases = [], rentals = [], ...fields } = inUnitsOf(stored, told);
  const book = new BookModel(stored.title, {
    ...stored,
    ...factsOf(fields),
    tags: joinWords([stored.tags, fields.tags ?? ""]),
    collectionKeys: [...new Set([...stored.collectionKeys, ...(fields.collectionKeys ?? [])])],
    purchases: joinByDay(stored.purchases, purchases, PurchaseModel, ({ purchasedAt }) => purchasedAt),
    rentals: joinByDay(stored.rentals, rentals, RentalModel, ({ rentalAt }) => rentalAt),
    updatedAt: Date.now(),
  });
  if (reads.length === 0) return book;
  book.reads = joinReads(stored.reads, reads);
  const open = book.reads.filter(({ status }) => isOpen(status));
  const latest = greatestBy(open.length > 0 ? open : book.reads, (read) => read.placeInTime())!;
  if (reads.includes(latest)) book.curPage = latest.page;
  book.settleReads();
  book.refreshDerivedFields();
  return book;
}

/**
 * Most lists count in pages. Where the reader counts otherwise, and where he has begun to, they only tell how long the
 * printed book is; some don't know even that.
 */
function inUnitsOf(stored: BookModel, told: ImportedBook["fields"]): ImportedBook["fields"] {
  const { pageType, totalPage, realTotalPage } = stored;
  const isCountedAlike = (told.pageType ?? "PAGE") === pageType;
  const isFree = told.pageType !== undefined && stored.reads.length === 0;
  if (told.totalPage && (isCountedAlike || isFree)) return told;
  const reads = told.reads?.map((read) => {
    const place = isCountedAlike ? read.page : 0;
    const page = read.status === "DONE" ? totalPage : place;
    const length = { pageType, totalPage, realTotalPage: read.realTotalPage || realTotalPage };
    return new ReadRecordModel({ ...read, ...length, page });
  });
  return { ...told, pageType, totalPage, reads };
}

const TIMES = ["purchasedAt", "rentalAt", "returnedAt"];

/** Two of one day are the same, and keep the hour that the file doesn't know. */
function joinByDay<T extends PurchaseModel | RentalModel>(
  stored: readonly T[],
  told: readonly T[],
  Item: new (fields: T) => T,
  timeOf: (item: T) => number,
): T[] {
  const known = matchItems(stored, told, (item) => [dayOf(timeOf(item))]);
  const found = new Set(known.values());
  const joined = stored.map((mine) => {
    const { createdAt, ...facts } = known.get(mine) ?? mine;
    const times = Object.entries(mine).filter(
      ([name, time]) => TIMES.includes(name) && isSameDay(time, Number(facts[name as keyof typeof facts])),
    );
    return new Item({ ...mine, ...factsOf(facts), ...Object.fromEntries(times) } as T);
  });
  return [...joined, ...told.filter((item) => !found.has(item))];
}
