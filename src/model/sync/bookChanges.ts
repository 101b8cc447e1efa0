import { BookModel } from "../books/BookModel";
import type { JsonMap } from "../JsonMap";
import { matchItems } from "../matchItems";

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
export function bookBefore(stored: JsonMap, diff: JsonMap): BookModel {
  const before = { ...stored };
  for (const field of ["page_type", "total_page"]) {
    if (field in diff.modified) before[field] = diff.modified[field].old;
  }
  const reads = changeOfReads(diff);
  if (reads) {
    const begun = new Set(matchItems(missingIn(reads.old, reads.new), stored.reads ?? [], timesOf).values());
    before.reads = (stored.reads ?? []).filter((read: JsonMap) => !begun.has(read));
  }
  return BookModel.fromJson(before);
}

/** When the readings were made that the change took away. */
export function goneReadings(diff: JsonMap): number[] {
  const reads = changeOfReads(diff);
  return reads ? missingIn(reads.new, reads.old).map(({ created_at }) => created_at) : [];
}

/** Brings a book in order whose lists were changed on two devices at once. */
export function settleMergedBook(map: JsonMap, mergedFields: ReadonlySet<string>): JsonMap {
  const merged = { ...map };
  // These are told by the rentals, and are worked out anew when they are missing.
  if (mergedFields.has("rentals")) {
    delete merged.nearest_return_due_date;
    delete merged.nearest_return_due_date_with_overdue;
  }
  if (!mergedFields.has("reads")) return merged;
  merged.reads = map.reads.map((read: JsonMap, index: number) => ({ ...read, nth: index + 1 }));
  const book = BookModel.fromJson(merged);
  for (const read of book.reads) if (read.pageLogList.length > 0) read.followPageLogs(book);
  return book.toJson();
}
