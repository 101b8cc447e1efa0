import { locate } from "@/platform/locator";
import { fileBaseName } from "@/text/fileBaseName";
import { writeZip } from "./archive/writeZip";
import { ImagePool } from "./ImagePool";

/** Packs a database copy of this device with its pictures, in the form of every other backup. */
export class ZipLocalBackupUseCase {
  constructor(private readonly pool = locate(ImagePool)) {}

  async call(database: File): Promise<File> {
    const images = await this.pool.imagesOf(fileBaseName(database.name));
    const archive = await writeZip([
      { name: "new_verolind.db", content: database },
      ...images.map(({ path, content }) => ({ name: `images/${path}`, content })),
    ]);
    return new File([archive], "export_backup.zip");
  }
}
