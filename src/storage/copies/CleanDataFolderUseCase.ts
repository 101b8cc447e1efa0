import { logError } from "@/platform/log";
import { BackupArchive } from "./BackupArchive";
import { finishNow, markIncomingImages } from "./finishReplacement";
import { incomingImages } from "./places";
import { replaceLiveDatabase } from "./replaceLiveDatabase";
import { whileCopiesRest } from "./whileCopiesRest";
import { withIncomingDatabase } from "./withIncomingDatabase";

/**
 * Puts the data of an archive, records and pictures, in the place of everything that is here. When it fails, nothing has
 * changed. Whoever holds records must read them anew afterwards.
 */
export class CleanDataFolderUseCase {
  call(archive: Blob, tellShare?: (share: number) => void): Promise<void> {
    return whileCopiesRest(async () => {
      try {
        const backup = await BackupArchive.open(archive);
        await backup.checkRoom();
        await backup.unpackImages((path) => `${incomingImages}/${path}`, tellShare);
        await withIncomingDatabase(await backup.unpackDatabase(), (incoming) =>
          replaceLiveDatabase(incoming, markIncomingImages({ replacesAll: true })),
        );
      } finally {
        // What is left to do then is done at the next start.
        await finishNow().catch((error) => logError("The restore could not be ended yet", error));
      }
    });
  }
}
