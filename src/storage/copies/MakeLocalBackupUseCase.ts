import { AppTab } from "@/platform/AppTab";
import { documentsPath, FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { MainDatabase } from "../databases";
import { ImagePool } from "./ImagePool";
import type { LocalBackupFolder } from "./localBackupFolders";

/** Keeps a copy of all data on the device: before a step that changes everything, and once a day. */
export class MakeLocalBackupUseCase {
  constructor(
    private readonly pool = locate(ImagePool),
    private readonly files = locate(FileStore),
    private readonly main = locate(MainDatabase),
    private readonly tab = locate(AppTab),
  ) {}

  /** Answers with the copy of the database. `imagesAtOnce` is low for what runs beside the reader. */
  async call(folder: LocalBackupFolder, name: string, options?: { imagesAtOnce: number }): Promise<File> {
    const copy = `${documentsPath}/${folder}/${name}`;
    await this.files.write(copy, await this.tab.databases.read(this.main.path));
    await this.pool.register(name, options);
    return this.files.read(copy);
  }
}
