import { checkRoom } from "@/platform/checkRoom";
import { FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { translate } from "@/text/texts";
import { readZip, type ZipEntry } from "./archive/readZip";
import { BackupFileError } from "./BackupFileError";
import { forEachAtOnce } from "./forEachAtOnce";
import { incomingDatabaseFile } from "./places";
import { checkStillOurs } from "./whileCopiesRest";

const IMAGES = "images/";
const MOST_IMAGE_BYTES = 50 * 1024 * 1024;
const IMAGES_AT_ONCE = 24;

/** An archive of the app's data, from outside. Of all that it may hold, only the database and the pictures are taken. */
export class BackupArchive {
  private constructor(
    private readonly database: ZipEntry,
    private readonly images: readonly ZipEntry[],
    private readonly files = locate(FileStore),
  ) {}

  static async open(archive: Blob): Promise<BackupArchive> {
    const entries = await readZip(archive);
    const named = (name: string) => entries.find((entry) => entry.name === name);
    // The second is how older versions kept it.
    const database = named("new_verolind.db") ?? named("verolind.db");
    if (!database) throw new BackupFileError(translate("import.error.noDatabaseInZip"));
    const images = entries.filter(({ name, size }) => name.startsWith(IMAGES) && size > 0);
    if (images.some(({ size }) => size > MOST_IMAGE_BYTES)) throw new RangeError("A picture is too large");
    return new BackupArchive(database, images);
  }

  /** Fails when the device has no room for it: its pictures, and the database three times while it takes its place. */
  async checkRoom(): Promise<void> {
    const imageBytes = this.images.reduce((sum, { size }) => sum + size, 0);
    await checkRoom(imageBytes + 3 * this.database.size);
  }

  async unpackDatabase(): Promise<File> {
    await this.files.write(incomingDatabaseFile, await this.database.read());
    return this.files.read(incomingDatabaseFile);
  }

  /** Unpacks each picture to where `placeOf` says, given its path in the folder of pictures, or leaves it out. */
  async unpackImages(
    placeOf: (path: string) => string | null,
    tellShare: (share: number) => void = () => {},
  ): Promise<void> {
    let done = 0;
    await forEachAtOnce(this.images, IMAGES_AT_ONCE, async (entry) => {
      await checkStillOurs();
      const place = placeOf(entry.name.slice(IMAGES.length));
      if (place) await this.files.write(place, await entry.read());
      tellShare(++done / this.images.length);
    });
  }
}
