import { BookModel, latestOf } from "../books/BookModel";
import { ReadRecordModel } from "../books/ReadRecordModel";
import type { JsonMap } from "../JsonMap";
import { matchItems } from "../matchItems";

/** Stands in a book's change for the keys of the notes that went with a reading. */
export const GONE_NOTES = "gone_notes";

const timesOf = ({ created_at = 0, start = 0 }: JsonMap) => [created_at, start];

interface ListChange {
  old: JsonMap[];
  new: JsonMap[];
}

function changeOfReads({ modified }: JsonMap): ListChange | null {
  const change = modified?.reads;
  return Array.isArray(change?.old) && Array.isArray(change?.new) ? change : null;
}

/** Those of the second list that the first one lacks. */
function missingIn(list: JsonMap[], others: JsonMap[]): JsonMap[] {
  const known = matchItems(others, list, timesOf);
  return others.filter((item) => !known.has(item));
}

/** Whether the notes of a book follow the change: its readings or its length are others. */
export function movesNotes(diff: JsonMap): boolean {
  return ["reads", "page_type", "total_page"].some((field) => field in (diff.modified ?? {}));
}

/**
 * The book as it was without the change, with the numbers that its readings have here: a change that is applied once more
 * has to do the same to notes that came since.
 */
export function bookBefore(stored: JsonMap, { modified = {}, ...diff }: JsonMap): BookModel {
  const before = { ...stored };
  for (const field of ["page_type", "total_page"]) {
    if (field in modified) before[field] = modified[field].old;
  }
  const reads = changeOfReads({ modified, ...diff });
  if (reads) {
    const begun = new Set(matchItems(missingIn(reads.old, reads.new), stored.reads ?? [], timesOf).values());
    before.reads = (stored.reads ?? []).filter((read: JsonMap) => !begun.has(read));
  }
  return BookModel.fromJson(before);
}

/** When the readings were made that the book had before the change. */
export function earlierReadings(diff: JsonMap): number[] {
  return changeOfReads(diff)?.old.map(({ created_at }) => created_at) ?? [];
}

const byTime = (a: JsonMap, b: JsonMap) => (a.created_at ?? 0) - (b.created_at ?? 0);

/** Readings in the order in which they began, and numbered by it. */
function readsInOrder(reads: readonly JsonMap[]): JsonMap[] {
  const placeOf = (read: JsonMap) => ReadRecordModel.fromJson(read).placeInTime();
  return reads
    .toSorted((a, b) => placeOf(a) - placeOf(b) || byTime(a, b))
    .map((read, index) => ({ ...read, nth: index + 1 }));
}

const PLACE_FIELDS = ["reads", "cur_page", "total_page"];

/** Brings a book in order after a change, also where its lists were changed on two devices at once. */
export function settleBook(
  map: JsonMap,
  { modified = {} }: JsonMap,
  mergedFields: ReadonlySet<string>,
): JsonMap {
  const settled = { ...map };
  for (const list of ["purchases", "rentals"])
    if (list in modified) settled[list] = settled[list].toSorted(byTime);
  // These are told by the rentals, and are worked out anew when they are missing.
  if (mergedFields.has("rentals")) {
    delete settled.nearest_return_due_date;
    delete settled.nearest_return_due_date_with_overdue;
  }
  if ("reads" in modified) settled.reads = readsInOrder(settled.reads);
  const latest = latestOf<JsonMap>(settled.reads ?? []);
  // One device may have turned the pages, and another one finished the book or changed its length.
  if (latest && PLACE_FIELDS.some((field) => field in modified))
    settled.cur_page = (latest.status === "DONE" && settled.total_page) || latest.page;
  if (!latest && "reads" in modified) settled.cur_page = 0;
  if (!mergedFields.has("reads")) return settled;
  const book = BookModel.fromJson(settled);
  book.settle();
  book.settleReads();
  return book.toJson();
}
