import { documentsPath, FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { uniqueFileName } from "@/platform/uniqueFileName";
import type { MainDatabase } from "../databases";
import { equals } from "../RecordFilter";
import { syncedRepos } from "../syncedRepos";
import { BackupArchive } from "./BackupArchive";
import { finishNow, markIncomingImages } from "./finishReplacement";
import { type MergeChoices, mergeDatabase } from "./MergeDatabaseUseCase";
import { imagesFolder, incomingImages } from "./places";
import { whileCopiesRest } from "./whileCopiesRest";

export interface BackupMergeChoices extends MergeChoices {
  /** Whether the other's picture is shown where both have one under the same path. */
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
        await backup.unpackImages(
          (path) =>
            overwriteImages || !present.has(`${imagesFolder}/${path}`) ? `${incomingImages}/${path}` : null,
          tellShare,
        );
        const renamed = await this.renameDiffering(present);
        await mergeDatabase(await backup.unpackDatabase(), choices, async (joined) => {
          for (const [from, to] of renamed) await showPicture(joined, from, to);
          return [markIncomingImages({ replacesAll: false })];
        });
      } finally {
        // What is left to do then is done at the next start.
        await finishNow().catch((error) => logError("The merge could not be ended yet", error));
      }
    });
  }

  /**
   * Gives pictures that differ from ours names of their own: safety copies need the old ones, and other devices never fetch
   * a path that they have. Answers with the old and the new path of each, as records name them.
   */
  private async renameDiffering(present: ReadonlySet<string>): Promise<[from: string, to: string][]> {
    const renamed: [string, string][] = [];
    for (const { path } of await this.files.filesBelow(incomingImages)) {
      const place = path.replace(incomingImages, imagesFolder);
      if (!present.has(place)) continue;
      if (await isSameFile(await this.files.read(path), await this.files.read(place))) {
        await this.files.remove(path);
        continue;
      }
      const [, folder, ending] = /(.*\/).*?([^.]*)$/.exec(path)!;
      const own = `${folder}${uniqueFileName("merged", ending!)}`;
      await this.files.move(path, own);
      const stored = [place, own.replace(incomingImages, imagesFolder)];
      renamed.push(stored.map((full) => full.slice(documentsPath.length + 1)) as [string, string]);
    }
    return renamed;
  }
}

async function isSameFile(one: File, other: File): Promise<boolean> {
  if (one.size !== other.size) return false;
  const [a, b] = await Promise.all(
    [one, other].map(async (file) => new Uint8Array(await file.arrayBuffer())),
  );
  return a!.every((byte, index) => byte === b![index]);
}

async function showPicture(joined: MainDatabase, from: string, to: string): Promise<void> {
  const { book, note } = syncedRepos(joined);
  const books = await book.find({ filter: equals("image", from) });
  await book.changeAll(
    books.map(({ key }) => key),
    (value) => Object.assign(value, { image: to }),
  );
  const notes = await note.find({ filter: equals("images", from, { anyInList: true }) });
  await note.changeAll(
    notes.map(({ key }) => key),
    (value) => Object.assign(value, { images: value.images.map((path) => (path === from ? to : path)) }),
  );
}
