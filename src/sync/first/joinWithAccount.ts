import { recordError } from "@/cloud/crashReports";
import { AppTab } from "@/platform/AppTab";
import { locate } from "@/platform/locator";
import { joinLibrary } from "@/storage/copies/joinLibrary";
import { rebuildLists, takeOtherRecords } from "@/storage/copies/MergeDatabaseUseCase";
import { replaceLiveDatabase } from "@/storage/copies/replaceLiveDatabase";
import { whileCopiesRest } from "@/storage/copies/whileCopiesRest";
import { withIncomingDatabase } from "@/storage/copies/withIncomingDatabase";
import { MainDatabase } from "@/storage/databases";
import { SyncStateRepo } from "@/storage/single/SyncStateRepo";
import { DeltaRepo } from "@/storage/sync/DeltaRepo";
import { KnownChangeRepo } from "@/storage/sync/KnownChangeRepo";
import { AccountData } from "../AccountData";
import { applierOn } from "../apply/applierOn";
import { readOrReport } from "../DownloadDeltas";
import type { FetchedAccount } from "./InitialMerge";

/**
 * Brings the account's data up to date beside those of this device, joins both, and only then takes their place. It needs no
 * network. Cut short, it simply starts again: what the account lacks is found anew.
 */
export async function joinWithAccount(
  { database, changes }: FetchedAccount,
  isPutBack: boolean,
): Promise<void> {
  const [live, deltas, { databases }] = [locate(MainDatabase), locate(DeltaRepo), locate(AppTab)];
  const ownSize = (await databases.read(live.path)).byteLength;
  const overwrites = isPutBack ? "newer" : ownSize > database.size;
  await whileCopiesRest(() =>
    withIncomingDatabase(database, async (account) => {
      const included = (await new SyncStateRepo(account).get())?.lastAppliedDeltaUploadedAt ?? 0;
      const newer = changes.filter(({ uploaded_at }) => uploaded_at > included).flatMap(readOrReport);
      const { parked, failures } = await applierOn(account).apply(
        newer.map((delta) => ({ delta, isOwn: false })),
      );
      for (const failure of failures) recordError(failure);

      // The differences tell what waited here. Only what was deleted and not sent yet comes back.
      await deltas.clear({ keepsPictures: true });
      await deltas.addPendingDownloadedDeltas(parked);
      await joinLibrary(account, live, { overwrites });
      await takeOtherRecords(account, live, { overwriteSettings: overwrites !== false });
      // The account's books came with their days, which may begin at another hour on the device that sent them.
      await replaceLiveDatabase(account, { sql: "delete from book_days where kind = 'rule'" });
      await locate(AccountData).followFrom(newer.at(-1)?.uploadedAt ?? included);
      // From here the server gets them again, should it be put back to an earlier state.
      await locate(KnownChangeRepo).keep(changes);
    }),
  );
  await rebuildLists();
}
