import { isSameValue } from "@/model/isSameValue";
import type { JsonMap } from "@/model/JsonMap";
import type { RecordKey } from "@/model/KeyedRecord";
import { VersionModel } from "@/model/VersionModel";
import { AppTab } from "@/platform/AppTab";
import type { SqlDatabase, SqlStatement } from "@/platform/database";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { BookRepo } from "../books/BookRepo";
import { CalcStreakCachesUseCase } from "../books/CalcStreakCachesUseCase";
import { MainDatabase } from "../databases";
import { CollectionRepo } from "../groups/CollectionRepo";
import { RebuildNamesUseCase } from "../names/rebuildNames";
import { NoteRepo } from "../notes/NoteRepo";
import { PreferencesRepo } from "../PreferencesRepo";
import type { StoreTable } from "../StoreTable";
import { VersionRepo } from "../single/VersionRepo";
import { DeltaRepo } from "../sync/DeltaRepo";
import { BOOK_VERSION, upgradeBooks } from "../upgrades/upgradeBooks";
import { NOTE_VERSION, upgradeNotes } from "../upgrades/upgradeNotes";
import { integerStores, textStores } from "./storeLists";
import { whileCopiesRest } from "./whileCopiesRest";
import { withIncomingDatabase } from "./withIncomingDatabase";

export interface MergeChoices {
  /** Whether a record that both have takes the other's values; else it stays as it is. */
  overwriteRecords: boolean;
  /** The same for the settings, and for the reader's profile when both belong to one account. */
  overwriteSettings: boolean;
}

const MERGED = [...integerStores, ...textStores];

/**
 * Takes the records of another database into the live one: all of them, or none when it fails. No change is kept for other
 * devices; they get the merged data as a whole.
 */
export class MergeDatabaseUseCase {
  call(database: Blob, choices: MergeChoices): Promise<void> {
    return whileCopiesRest(() => mergeDatabase(database, choices));
  }
}

/** For who has the copies at rest already. `along` is written together with the records. */
export async function mergeDatabase(
  database: Blob,
  choices: MergeChoices,
  ...along: readonly SqlStatement[]
): Promise<void> {
  const main = locate(MainDatabase);
  await withIncomingDatabase(database, async (incoming) => {
    await upgrade(incoming);
    await incoming.close();
    const live = await main.database();
    await locate(AppTab).databases.whileAttached(main.path, incoming.path, async () => {
      const statements: SqlStatement[] = choices.overwriteSettings
        ? takeSingleRecords.map((sql) => ({ sql }))
        : [];
      for (const table of main.tables.filter(({ name }) => MERGED.includes(name))) {
        if (choices.overwriteRecords) statements.push(...(await overwriteDiffering(live, table)));
        statements.push({ sql: addMissing(table.name) });
      }
      await live.write([...statements, { sql: forgetOtherRule }, ...along]);
    });
  });
  // The records are there, so this is no failure of the merge: the next start makes up for it.
  await rebuildLists().catch((error) => logError("The lists of names and days are behind the books", error));
}

async function rebuildLists(): Promise<void> {
  const silent = { notify: false };
  await locate(PreferencesRepo).setInt("next_reset_tags_ts", 0);
  await locate(RebuildNamesUseCase).call(silent);
  await locate(CalcStreakCachesUseCase).call();
}

/** Nobody does it later: the live database keeps its own note of what has been upgraded. */
async function upgrade(incoming: MainDatabase): Promise<void> {
  const { book, note } = (await new VersionRepo(incoming).get()) ?? new VersionModel();
  const deltas = locate(DeltaRepo);
  const books = new BookRepo(incoming, deltas);
  if (book < BOOK_VERSION) await upgradeBooks(book, books, new CollectionRepo(incoming, deltas));
  if (note < NOTE_VERSION) await upgradeNotes(note, new NoteRepo(incoming, deltas), books);
}

const addMissing = (store: string) =>
  `insert into main."${store}" select * from other."${store}" where key not in (select key from main."${store}")`;

/** Books come with their days, which may begin at another hour on the other device: then all are made anew. */
const forgetOtherRule = `delete from main.book_days where kind = 'rule'
  and day is not (select day from other.book_days where kind = 'rule')`;

const takeSingleRecords = [
  "replace into main._main select * from other._main where key in ('user', 'theme')",
  // The next start upgrades settings of an older version.
  `update main._main as mine set value = json_set(mine.value, '$.user', theirs.value -> 'user')
    from other._main theirs where mine.key = 'version' and theirs.key = 'version'`,
  `replace into main._main select theirs.* from other._main theirs join main._main mine using (key)
    where key = 'real_user' and theirs.value ->> 'uid' = mine.value ->> 'uid'`,
];

/** Fields that only the live record has stay. */
async function overwriteDiffering(live: SqlDatabase, table: StoreTable): Promise<SqlStatement[]> {
  const differing = await live.query(
    `select key, mine.value, theirs.value from main."${table.name}" mine join other."${table.name}" theirs using (key)
      where mine.value <> theirs.value and json_valid(mine.value) and json_valid(theirs.value)`,
  );
  return differing.flatMap(([key, mine, theirs]) => {
    const before: JsonMap = JSON.parse(mine as string);
    const after = { ...before, ...JSON.parse(theirs as string) };
    if (isSameValue(before, after)) return [];
    return [{ sql: table.putSql, params: table.putParams(key as RecordKey, after) }];
  });
}
