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

const LOGS = ["page_log_list", "read_timer_list"];
/** In characters: it tells of some hundred sessions. */
const LONG_CHANGE = 100_000;

/**
 * A book that is read daily for years has thousands of sessions. A long change travels without those that stay as they are:
 * a device that finds other lists than its own merges them.
 */
export function withoutSameLogs(diff: JsonMap): JsonMap {
  const reads = changeOfReads(diff);
  if (!reads || JSON.stringify(reads).length < LONG_CHANGE) return diff;
  const short = new Map<JsonMap, JsonMap>();
  for (const [now, old] of matchItems(reads.new, reads.old, timesOf)) {
    const lists = LOGS.map((name) => [name, differentLogs(old[name], now[name])] as const);
    short.set(old, { ...old, ...Object.fromEntries(lists.map(([name, [logs]]) => [name, logs])) });
    short.set(now, { ...now, ...Object.fromEntries(lists.map(([name, [, logs]]) => [name, logs])) });
  }
  const shorten = (list: JsonMap[]) => list.map((read) => short.get(read) ?? read);
  const shortReads = { old: shorten(reads.old), new: shorten(reads.new) };
  return { ...diff, modified: { ...diff.modified, reads: shortReads } };
}

/** Those of each list that the other one lacks, and all that were made at the time of one of these. */
function differentLogs(...lists: [JsonMap[], JsonMap[]]): JsonMap[][] {
  const texts = lists.map((logs) => new Set(logs.map((log) => JSON.stringify(log))));
  const different = lists.flatMap((logs, index) =>
    logs.filter((log) => !texts[1 - index]!.has(JSON.stringify(log))),
  );
  const times = new Set(different.map((log) => log.created_at));
  return lists.map((logs) => logs.filter((log) => times.has(log.created_at)));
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
