import { documentsPath, FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { fileBaseName } from "@/text/fileBaseName";
import { forEachAtOnce } from "./forEachAtOnce";
import { ImagePoolMetadata } from "./ImagePoolMetadata";
import { localBackupFolder, localBackupFolders, pooledImagesFolder } from "./localBackupFolders";
import { imagesFolder } from "./places";
import { checkStillOurs, whileCopiesRest } from "./whileCopiesRest";

const METADATA = `${documentsPath}/${localBackupFolder}/image_pool_metadata.json`;
const IMAGES_AT_ONCE = 24;

/** The pictures of all copies on this device, each kept once. Paths begin below the folder of pictures. */
export class ImagePool {
  constructor(private readonly files = locate(FileStore)) {}

  /**
   * Keeps the present pictures for a copy of this name. When they don't fit, the copy goes without the new ones: half of
   * them would only take the reader's last room.
   */
  register(name: string, { imagesAtOnce = IMAGES_AT_ONCE } = {}): Promise<void> {
    return whileCopiesRest(async () => {
      const pool = await this.load();
      const paths = await this.pathsBelow(imagesFolder);
      const fresh = pool.addBackup(name, paths);
      const kept: string[] = [];
      try {
        await forEachAtOnce(fresh, imagesAtOnce, async (path) => {
          kept.push(path);
          await this.copy(`${imagesFolder}/${path}`, `${pooledImagesFolder}/${path}`);
        });
      } catch (error) {
        logError(`The new pictures can't be kept for ${name}`, error);
        for (const path of kept) await this.files.remove(`${pooledImagesFolder}/${path}`);
        pool.releaseBackup(name);
        pool.addBackup(
          name,
          paths.filter((path) => !fresh.includes(path)),
        );
      }
      await this.save(pool);
    });
  }

  /** Forgets copies, and removes the pictures that only they needed. */
  release(names: readonly string[]): Promise<void> {
    return whileCopiesRest(async () => {
      if (names.length === 0) return;
      const pool = await this.load();
      const unneeded = names.flatMap((name) => pool.releaseBackup(name));
      for (const path of unneeded) await this.files.remove(`${pooledImagesFolder}/${path}`);
      await this.save(pool);
    });
  }

  /** Forgets the copies whose database is gone. One that was being made when the app ended gets the present pictures. */
  async catchUp(options?: { imagesAtOnce: number }): Promise<void> {
    const existing = await this.databaseCopies();
    const known = [...(await this.load()).backups.keys()];
    const orphans = known.filter((name) => !existing.includes(name));
    if (orphans.length > 0)
      logError(`CleanupBackupMetadata: ${orphans.length}개의 고아 엔트리 발견, 정리 시작`);
    await this.release(orphans);
    for (const name of existing) if (!known.includes(name)) await this.register(name, options);
  }

  async imagesOf(name: string): Promise<{ path: string; content: File }[]> {
    const paths = (await this.load()).backups.get(name) ?? [];
    const found = paths.map(async (path) => {
      const file = `${pooledImagesFolder}/${path}`;
      return (await this.files.exists(file)) ? [{ path, content: await this.files.read(file) }] : [];
    });
    return (await Promise.all(found)).flat();
  }

  /** Brings the pictures of a copy back. One that is there stays as it is. */
  async restoreImages(name: string): Promise<void> {
    const present = new Set(await this.pathsBelow(imagesFolder));
    const missing = (await this.imagesOf(name)).filter(({ path }) => !present.has(path));
    await forEachAtOnce(missing, IMAGES_AT_ONCE, ({ path, content }) =>
      this.files.write(`${imagesFolder}/${path}`, content),
    );
  }

  private async copy(from: string, to: string): Promise<void> {
    await checkStillOurs();
    // The reader may have removed it meanwhile.
    if (await this.files.exists(from)) await this.files.copy(from, to);
  }

  private async pathsBelow(folder: string): Promise<string[]> {
    return (await this.files.filesBelow(folder)).map(({ path }) => path.slice(folder.length + 1));
  }

  private async databaseCopies(): Promise<string[]> {
    const folders = localBackupFolders.map((folder) => this.files.filesIn(`${documentsPath}/${folder}`));
    const names = (await Promise.all(folders)).flat().map(({ path }) => fileBaseName(path));
    return names.filter((name) => name.endsWith(".db"));
  }

  private async load(): Promise<ImagePoolMetadata> {
    if (!(await this.files.exists(METADATA))) return new ImagePoolMetadata();
    try {
      const text = await (await this.files.read(METADATA)).text();
      return ImagePoolMetadata.fromJson(JSON.parse(text));
    } catch (error) {
      logError("ImagePoolMetadata.loadFromFile() error:", error);
      return this.rebuild();
    }
  }

  /** Taken for empty, an unreadable list would cost the older copies their pictures: any of them may need any picture. */
  private async rebuild(): Promise<ImagePoolMetadata> {
    const pool = new ImagePoolMetadata();
    const paths = await this.pathsBelow(pooledImagesFolder);
    for (const name of await this.databaseCopies()) pool.addBackup(name, paths);
    return pool;
  }

  private save(pool: ImagePoolMetadata): Promise<void> {
    return this.files.write(METADATA, JSON.stringify(pool.toJson()));
  }
}
