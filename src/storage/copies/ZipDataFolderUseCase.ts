import { AppTab } from "@/platform/AppTab";
import { documentsPath, FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { lookupText } from "@/text/texts";
import { MainDatabase } from "../databases";
import { PreferencesRepo } from "../PreferencesRepo";
import { type ArchivedFile, writeZip } from "./archive/writeZip";
import { BackupFileError } from "./BackupFileError";
import { localBackupFolder } from "./localBackupFolders";
import { dataFolder } from "./places";

interface ArchiveOptions {
  /** For whoever helps a reader: they are never taken back. */
  includePreferences?: boolean;
  tellShare?: (share: number) => void;
}

/**
 * Packs all data of the app. The pictures are read when the archive is saved or sent: until then none may be removed, or it
 * can't be read any more.
 */
export class ZipDataFolderUseCase {
  constructor(
    private readonly files = locate(FileStore),
    private readonly main = locate(MainDatabase),
    private readonly tab = locate(AppTab),
    private readonly preferences = locate(PreferencesRepo),
  ) {}

  async call(name: string, { includePreferences, tellShare }: ArchiveOptions = {}): Promise<File> {
    try {
      const database = new Blob([await this.tab.databases.read(this.main.path)]);
      const content = [{ name: "new_verolind.db", content: database }, ...(await this.dataFiles())];
      if (includePreferences) {
        const text = JSON.stringify(await this.preferences.getAll());
        content.push({ name: "shared_preferences.json", content: new Blob([text]) });
      }
      return new File([await writeZip(content, tellShare)], name);
    } catch (error) {
      logError("The data can't be packed", error);
      throw new BackupFileError(lookupText("backupCannotZip"), { cause: error });
    }
  }

  /** Scripts are fetched again. */
  private async dataFiles(): Promise<ArchivedFile[]> {
    const found: ArchivedFile[] = [];
    for (const { path } of await this.files.filesBelow(dataFolder)) {
      if (path.includes("/js_parsers/")) continue;
      found.push({ name: path.slice(dataFolder.length + 1), content: await this.files.read(path) });
    }
    return found;
  }
}

/** Keeps an archive of all data on the device, before a step that is not to be undone in another way. */
export class ZipDataFolderToLocalBackupUseCase {
  constructor(
    private readonly zipDataFolder = locate(ZipDataFolderUseCase),
    private readonly files = locate(FileStore),
  ) {}

  async call(name: string): Promise<File> {
    const path = `${documentsPath}/${localBackupFolder}/${name}`;
    await this.files.write(path, await this.zipDataFolder.call(name));
    return this.files.read(path);
  }
}
