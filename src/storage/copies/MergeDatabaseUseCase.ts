import { VersionModel } from "@/model/VersionModel";
import { AppTab } from "@/platform/AppTab";
import type { SqlStatement } from "@/platform/database";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { BookDayRepo } from "../books/BookDayRepo";
import { CalcStreakCachesUseCase } from "../books/CalcStreakCachesUseCase";
import { MainDatabase } from "../databases";
import { RebuildNamesUseCase } from "../names/rebuildNames";
import { PreferencesRepo } from "../PreferencesRepo";
import { VersionRepo } from "../single/VersionRepo";
import { syncedRepos } from "../syncedRepos";
import { BOOK_VERSION, upgradeBooks } from "../upgrades/upgradeBooks";
import { NOTE_VERSION, upgradeNotes } from "../upgrades/upgradeNotes";
import { joinLibrary } from "./joinLibrary";
import { joinedDatabase } from "./places";
import { takeLivePlace } from "./replaceLiveDatabase";
import { integerStores } from "./storeLists";
import { whileCopiesRest } from "./whileCopiesRest";
import { withIncomingDatabase } from "./withIncomingDatabase";

export interface MergeChoices {
  /** Whether the other's fields hold where both have a record. What the reader did stays in any case. */
  overwriteRecords: boolean;
  /** The same for the settings, and for the reader's profile when both belong to one account. */
  overwriteSettings: boolean;
}

/**
 * Takes the records of another database into the live one: all of them, or none when it fails. The reader's other devices
 * get what is new as changes. Nobody else may write meanwhile.
 */
export class MergeDatabaseUseCase {
  call(database: Blob, choices: MergeChoices): Promise<void> {
    return whileCopiesRest(() => mergeDatabase(database, choices));
  }
}

/** For who has the copies at rest already. `finish` does the rest of the work on the joined data, before they count. */
export async function mergeDatabase(
  database: Blob,
  choices: MergeChoices,
  finish: (joined: MainDatabase) => Promise<readonly SqlStatement[]> = async () => [],
): Promise<void> {
  const { databases } = locate(AppTab);
  await withIncomingDatabase(database, async (incoming) => {
    await upgrade(incoming);
    await databases.copy(locate(MainDatabase).path, joinedDatabase);
    const joined = new MainDatabase(databases.open, joinedDatabase);
    try {
      await joinLibrary(joined, incoming, { overwrites: choices.overwriteRecords });
      await takeOtherRecords(joined, incoming, choices);
      await takeLivePlace(joined, ...(await finish(joined)));
    } finally {
      // The next start removes what can't be removed now.
      await databases.remove(joinedDatabase).catch((error) => logError("A copy was left behind", error));
    }
  });
  await rebuildLists();
}

/** The books are there, so a failure is none of the merge: the next start makes up for it. */
export async function rebuildLists(): Promise<void> {
  try {
    await locate(PreferencesRepo).setInt("next_reset_tags_ts", 0);
    await locate(RebuildNamesUseCase).call({ notify: false });
    // Joined books were stored with their days. Only where these begin at another hour by now, all are made anew.
    await locate(CalcStreakCachesUseCase).call();
    locate(BookDayRepo).madeAnew.send();
  } catch (error) {
    logError("The lists of names and days are behind the books", error);
  }
}

/** Nobody does it later: the live database keeps its own note of what has been upgraded. */
async function upgrade(incoming: MainDatabase): Promise<void> {
  const versions = (await new VersionRepo(incoming).get()) ?? new VersionModel();
  const { book, collection, note } = syncedRepos(incoming);
  if (versions.book < BOOK_VERSION) await upgradeBooks(versions.book, book, collection);
  if (versions.note < NOTE_VERSION) await upgradeNotes(versions.note, note, book);
}

/** What doesn't travel as changes: the settings go with the account's document. */
export async function takeOtherRecords(
  joined: MainDatabase,
  other: MainDatabase,
  { overwriteSettings }: Pick<MergeChoices, "overwriteSettings">,
): Promise<void> {
  const db = await joined.database();
  await other.close();
  await locate(AppTab).databases.whileAttached(joined.path, other.path, () =>
    db.write([
      ...(overwriteSettings ? takeSingleRecords : []).map((sql) => ({ sql })),
      ...integerStores.map((store) => ({ sql: addMissing(store) })),
    ]),
  );
}

const addMissing = (store: string) =>
  `insert into main."${store}" select * from other."${store}" where key not in (select key from main."${store}")`;

const takeSingleRecords = [
  "replace into main._main select * from other._main where key in ('user', 'theme')",
  // The next start upgrades settings of an older version.
  `update main._main as mine set value = json_set(mine.value, '$.user', theirs.value -> 'user')
    from other._main theirs where mine.key = 'version' and theirs.key = 'version'`,
  `replace into main._main select theirs.* from other._main theirs join main._main mine using (key)
    where key = 'real_user' and theirs.value ->> 'uid' = mine.value ->> 'uid'`,
];
