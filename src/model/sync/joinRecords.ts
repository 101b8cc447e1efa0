import { latestOf } from "../books/BookModel";
import { isEnded, type ReadStatus } from "../books/ReadStatus";
import { rescaleToTotal } from "../books/rescale";
import type { JsonMap } from "../JsonMap";
import { matchItems } from "../matchItems";
import { mergeLists } from "../mergeLists";

/** What a reader did, one entry after the other. Of these, two libraries keep all. */
const LISTS = ["reads", "purchases", "rentals", "comments"];

/** One record of what two libraries have under one key. The fields of the first one hold. */
export function joinRecords(first: JsonMap, second: JsonMap): JsonMap {
  const joined = { ...second, ...first };
  for (const list of LISTS) {
    if (!(list in joined)) continue;
    const [mine, theirs]: JsonMap[][] = [first[list] ?? [], second[list] ?? []];
    joined[list] =
      list === "reads"
        ? mergeLists(inUnitsOf(mine!, theirs!), [], withEnds(mine!, theirs!))
        : mergeLists(theirs!, [], mine!);
  }
  // Another reading may be the latest by now, and the book is where that has led.
  const [before, latest] = [first, joined].map(({ reads }) => latestOf<JsonMap>(reads ?? []));
  if (!latest || latest.created_at === before?.created_at) return joined;
  joined.cur_page = latest.page;
  // That page means nothing in the unit of an earlier reading.
  const { book_type, page_type = joined.page_type, total_page } = latest;
  if (page_type === joined.page_type) return joined;
  const real_total_page = latest.real_total_page || joined.real_total_page;
  return { ...joined, book_type, page_type, total_page, real_total_page };
}

const timesOf = ({ created_at = 0, start = 0 }: JsonMap) => [created_at, start];

/** Of a reading that both have, the sessions are joined: where one counts it in another unit, theirs have to follow. */
function inUnitsOf(mine: readonly JsonMap[], theirs: readonly JsonMap[]): JsonMap[] {
  const same = matchItems(theirs, mine, timesOf);
  return theirs.map((read) => {
    const { page_type, total_page } = same.get(read) ?? read;
    if (page_type === read.page_type) return read;
    const inUnit = (log: JsonMap) => ({
      ...log,
      page_type,
      page: rescaleToTotal(log.page, total_page, read.total_page),
    });
    return { ...read, page_log_list: (read.page_log_list ?? []).map(inUnit) };
  });
}

/** Who has finished a book on one device has finished it, whatever the other one still thinks. */
function withEnds(mine: readonly JsonMap[], theirs: readonly JsonMap[]): JsonMap[] {
  const same = matchItems(mine, theirs, timesOf);
  return mine.map((read) => {
    const other = same.get(read);
    if (!other || isEnded(read.status as ReadStatus) || !isEnded(other.status as ReadStatus)) return read;
    const { status, end, star, comment } = other;
    return { ...read, status, end, star, comment };
  });
}
