import type { BookModel } from "@/model/books/BookModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { matchItems } from "@/model/matchItems";
import { holdsTheSame } from "@/model/mergeLists";
import type { NoteModel } from "@/model/notes/NoteModel";
import type { RecordBaseModel } from "@/model/RecordBaseModel";
import { joinRecords } from "@/model/sync/joinRecords";
import { saveBooksWithNotes } from "../books/saveBooksWithNotes";
import type { MainDatabase } from "../databases";
import { inList } from "../RecordFilter";
import type { RecordChange, SyncingRepo } from "../SyncingRepo";
import { type SyncedRepos, syncedRepos } from "../syncedRepos";

const BATCH = 500;

interface JoinOptions {
  /** Whether the other's fields hold where both have a record, or those that were changed last. */
  overwrites: boolean | "newer";
}

/**
 * Brings the records of another library into one that is not in use yet. What is new there is noted as a change, for the
 * reader's other devices. Where both have a record, the one side's fields hold, and what the reader did stays on both.
 */
export async function joinLibrary(
  target: MainDatabase,
  other: MainDatabase,
  options: JoinOptions,
): Promise<void> {
  const [into, from] = [syncedRepos(target), syncedRepos(other)];
  // Books name their groups, and notes their books.
  await joinStore(into.collection, from.collection, options);
  await joinStore(into.series, from.series, options);
  await joinStore(into.goal, from.goal, options);
  await joinStore(into.yearlyGoal, from.yearlyGoal, options);
  await whileOrdersRest(target, await from.book.count(), () => joinBooks(into, from, options));
  await joinNotes(into, from, options);
}

/** Many books are sorted at the end, in one go: to find the place of each in fourteen orders takes three times longer. */
async function whileOrdersRest(
  target: MainDatabase,
  comingBooks: number,
  work: () => Promise<void>,
): Promise<void> {
  const db = await target.database();
  const [[present]] = (await db.query("select count(*) from books")) as [[number]];
  if (comingBooks < Math.max(BATCH, present / 4)) return work();
  const orders = await db.query(
    "select name, sql from sqlite_schema where type = 'index' and tbl_name = 'books' and name like 'books: by %'",
  );
  await db.write(orders.map(([name]) => ({ sql: `drop index "${name}"` })));
  await work();
  await db.write(orders.map(([, sql]) => ({ sql: sql as string })));
}

async function joinStore<T extends RecordBaseModel>(
  into: SyncingRepo<T>,
  from: SyncingRepo<T>,
  options: JoinOptions,
): Promise<void> {
  await forEachBatch(from, async (records) => {
    const changes = await joinAll(into, records, options);
    if (changes.length > 0) await into.saveChanges(changes);
  });
}

async function joinBooks(into: SyncedRepos, from: SyncedRepos, options: JoinOptions): Promise<void> {
  await forEachBatch(from.book, async (records) => {
    const changes = await joinAll(into.book, records, options);
    for (const { record, stored } of changes) {
      if (!stored) continue;
      record.value.settleReads();
      record.value.refreshDerivedFields();
      record.value.refreshNearestReturnDue();
    }
    if (changes.length > 0) await saveBooksWithNotes(into.book, into.note, changes);
  });
}

/** A note names its reading by number, and the readings of its book may have others by now. */
async function joinNotes(into: SyncedRepos, from: SyncedRepos, options: JoinOptions): Promise<void> {
  await forEachBatch(from.note, async (records) => {
    const filter = inList(
      "_key",
      records.map(({ value }) => value.bid),
    );
    const [before, after] = await Promise.all(
      [from, into].map(
        async ({ book }) => new Map((await book.find({ filter })).map(({ key, value }) => [key, value])),
      ),
    );
    for (const { value } of records)
      value.readNth = numberIn(after!.get(value.bid), before!.get(value.bid), value);
    const changes = await joinAll(into.note, records, options);
    if (changes.length > 0) await into.note.saveChanges(changes);
  });
}

function numberIn(
  joined: BookModel | undefined,
  book: BookModel | undefined,
  { readNth }: NoteModel,
): number {
  const reading = book?.readingByNumber(readNth);
  if (!joined || !book || !reading) return readNth;
  const times = ({ createdAt, start }: typeof reading) => [createdAt, start];
  return matchItems(book.reads, joined.reads, times).get(reading)?.nth ?? readNth;
}

/** What has to be written so that all of these records are there. */
async function joinAll<T extends RecordBaseModel>(
  into: SyncingRepo<T>,
  records: readonly KeyedRecord<string, T>[],
  { overwrites }: JoinOptions,
): Promise<RecordChange<T>[]> {
  const known = new Map(
    (
      await into.find({
        filter: inList(
          "_key",
          records.map(({ key }) => key),
        ),
      })
    ).map(({ key, value }) => [key, value]),
  );
  return records.flatMap((record): RecordChange<T>[] => {
    const stored = known.get(record.key);
    if (!stored) return [{ record, stored: null }];
    const [mine, theirs] = [stored.toJson(), record.value.toJson()];
    const isTheirs = overwrites === "newer" ? theirs.updated_at > mine.updated_at : overwrites;
    const joined = isTheirs ? joinRecords(theirs, mine) : joinRecords(mine, theirs);
    // The time of changing alone is no difference.
    if (holdsTheSame({ ...joined, updated_at: mine.updated_at }, mine)) return [];
    return [{ record: new KeyedRecord(record.key, into.recordFrom(joined)), stored }];
  });
}

async function forEachBatch<T extends RecordBaseModel>(
  repo: SyncingRepo<T>,
  work: (records: readonly KeyedRecord<string, T>[]) => Promise<void>,
): Promise<void> {
  let after: KeyedRecord<string, T> | undefined;
  do {
    const records = await repo.find({ limit: BATCH, after });
    if (records.length > 0) await work(records);
    after = records.at(-1);
  } while (after);
}
