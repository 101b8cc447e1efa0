import { BookModel } from "@/model/books/BookModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { isEnded } from "@/model/books/ReadStatus";
import { dayNumber } from "@/model/calendarDays";
import type { ImportedBook } from "./ImportRow";

/** Takes over what a file tells. What it says nothing about (a cover, a series, the sessions of a reading) stays. */
export function overwriteBook(stored: BookModel, told: ImportedBook["fields"]): BookModel {
  const { createdAt, reads, curPage, ...fields } = inUnitsOf(stored, told);
  const book = new BookModel(stored.title, { ...stored, ...factsOf(fields), updatedAt: Date.now() });
  if (!reads?.length) return book;
  const isNew = stored.reads.length === 0;
  book.reads = joinReads(stored.reads, reads);
  if (isNew) book.curPage = curPage ?? 0;
  book.settleReads();
  book.refreshDerivedFields();
  return book;
}

/**
 * Most lists count in pages. Where the reader counts otherwise, and where he has begun to, they only tell how long the
 * printed book is.
 */
function inUnitsOf(stored: BookModel, told: ImportedBook["fields"]): ImportedBook["fields"] {
  const { pageType, totalPage } = stored;
  const isFree = told.pageType !== undefined && stored.reads.length === 0;
  if (isFree || (told.pageType ?? "PAGE") === pageType) return told;
  const reads = told.reads?.map((read) => {
    const page = read.status === "DONE" ? totalPage : 0;
    return new ReadRecordModel({ ...read, pageType, totalPage, page });
  });
  return { ...told, pageType, totalPage, reads, curPage: reads?.at(-1)?.page };
}

/**
 * The list may have come before, and the reader has read on since: a reading that is there already keeps its sessions, and
 * its end where the file doesn't know of it.
 */
function joinReads(stored: readonly ReadRecordModel[], told: readonly ReadRecordModel[]): ReadRecordModel[] {
  const left = new Set(stored);
  const joined = told.map((read) => {
    const mine = findSame([...left], read);
    if (!mine) return read;
    left.delete(mine);
    const { nth, createdAt, status, pageType, totalPage, page, start, end, ...facts } = read;
    const hasGoneOn = isEnded(mine.status) && !isEnded(status);
    const ending = hasGoneOn ? {} : { status, end: timeOf(mine.end, end) };
    const length = mine.pageType === pageType ? factsOf({ totalPage }) : {};
    const place = mine.pageType !== pageType || mine.pageLogList.length > 0 ? {} : factsOf({ page });
    const dates = factsOf({ start: timeOf(mine.start, start), ...ending });
    return new ReadRecordModel({ ...mine, ...factsOf(facts), ...length, ...place, ...dates });
  });
  return [...joined, ...left];
}

const isSameDay = (a: number, b: number) =>
  a > 0 && b > 0 && dayNumber(new Date(a)) === dayNumber(new Date(b));

/** Files know the day, not the hour. */
const timeOf = (mine: number, told: number) => (isSameDay(mine, told) ? mine : told);

/** By its dates; a file without any counts the readings as we do. */
function findSame(reads: readonly ReadRecordModel[], told: ReadRecordModel): ReadRecordModel | undefined {
  return (
    reads.find(({ start }) => isSameDay(start, told.start)) ??
    reads.find(({ end }) => isSameDay(end, told.end)) ??
    reads.find(({ nth }) => nth === told.nth)
  );
}

function factsOf<T extends object>(fields: T): Partial<T> {
  const isTold = (value: unknown) => (Array.isArray(value) ? value.length > 0 : Boolean(value));
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => isTold(value))) as Partial<T>;
}
