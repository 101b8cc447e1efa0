import { FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { BackupArchive } from "./BackupArchive";
import { finishNow, markIncomingImages } from "./finishReplacement";
import { type MergeChoices, mergeDatabase } from "./MergeDatabaseUseCase";
import { imagesFolder, incomingImages } from "./places";
import { whileCopiesRest } from "./whileCopiesRest";

export interface BackupMergeChoices extends MergeChoices {
  /** Whether a picture takes the place of one that lies under the same path. */
  overwriteImages: boolean;
}

/** Takes the records and pictures of an archive into the present data. When it fails, nothing that was there has changed. */
export class MergeBackupUseCase {
  constructor(private readonly files = locate(FileStore)) {}

  call(
    archive: Blob,
    { overwriteImages, ...choices }: BackupMergeChoices,
    tellShare?: (share: number) => void,
  ): Promise<void> {
    return whileCopiesRest(async () => {
      try {
        const backup = await BackupArchive.open(archive);
        await backup.checkRoom();
        const present = new Set((await this.files.filesBelow(imagesFolder)).map(({ path }) => path));
        await backup.unpackImages((path) => {
          const place = `${imagesFolder}/${path}`;
          // Until the records are there, nobody shows it.
          if (!present.has(place)) return place;
          return overwriteImages ? `${incomingImages}/${path}` : null;
        }, tellShare);
        const takeOthers = markIncomingImages({ replacesAll: false });
        await mergeDatabase(await backup.unpackDatabase(), choices, takeOthers);
      } finally {
        // What is left to do then is done at the next start.
        await finishNow().catch((error) => logError("The merge could not be ended yet", error));
      }
    });
  }
}
