import { FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { uniqueFileName } from "@/platform/uniqueFileName";
import { ViewModel } from "@/state/ViewModel";
import { CleanDataFolderUseCase } from "@/storage/copies/CleanDataFolderUseCase";
import { deleteDanglingImages } from "@/storage/copies/deleteDanglingImages";
import { ImagePool } from "@/storage/copies/ImagePool";
import {
  type LocalBackupFolder,
  localBackupFolder,
  localBackupFolders,
} from "@/storage/copies/localBackupFolders";
import { MakeLocalBackupUseCase } from "@/storage/copies/MakeLocalBackupUseCase";
import { RestoreLocalDatabaseFileUseCase } from "@/storage/copies/RestoreLocalDatabaseFileUseCase";
import { listBackupFiles, tidyLocalBackups } from "@/storage/copies/tidyLocalBackups";
import { ZipLocalBackupUseCase } from "@/storage/copies/ZipLocalBackupUseCase";
import { fileBaseName } from "@/text/fileBaseName";

export interface LocalBackupEntry {
  folder: LocalBackupFolder;
  path: string;
  name: string;
  time: number;
  size: number;
  /** A database whose pictures lie among those of all copies, or an archive that has everything. */
  kind: "db" | "zip";
}

interface LocalBackupsState {
  /** Null until they are known. */
  entries: LocalBackupEntry[] | null;
  failed: boolean;
}

/** The safety copies on this device, the newest first. */
export class LocalBackupsViewModel extends ViewModel<LocalBackupsState> {
  constructor(
    private readonly files = locate(FileStore),
    private readonly pool = locate(ImagePool),
  ) {
    super({ entries: null, failed: false });
  }

  override start(): void {
    void this.load();
  }

  async load(): Promise<void> {
    this.setState({ entries: null, failed: false });
    await this.latest("entries", listEntries, (entries) => this.setState({ entries })).catch(() =>
      this.setState({ failed: true }),
    );
  }

  /** Keeps the present data first. */
  async restore(entry: LocalBackupEntry, tellShare: (share: number) => void): Promise<void> {
    const file = await this.files.read(entry.path);
    await locate(MakeLocalBackupUseCase).call(localBackupFolder, uniqueFileName("backup", "db"));
    if (entry.kind === "zip") return locate(CleanDataFolderUseCase).call(file, tellShare);
    await this.pool.restoreImages(entry.name);
    await locate(RestoreLocalDatabaseFileUseCase).call(file);
    await deleteDanglingImages({ force: true });
  }

  /** As an archive, which a database becomes with its pictures. */
  async archiveOf({ path, kind }: LocalBackupEntry): Promise<File> {
    const file = await this.files.read(path);
    return kind === "zip" ? file : locate(ZipLocalBackupUseCase).call(file);
  }

  async delete(entry: LocalBackupEntry): Promise<void> {
    await this.files.remove(entry.path);
    if (entry.kind === "db") await this.pool.release([entry.name]);
    this.setState({ entries: this.state.entries!.filter((each) => each !== entry) });
  }
}

async function listEntries(): Promise<LocalBackupEntry[]> {
  await tidyLocalBackups();
  const entries = localBackupFolders.map(async (folder) =>
    (await listBackupFiles(folder)).map(({ path, size, changedAt }) => ({
      folder,
      path,
      size,
      time: changedAt,
      name: fileBaseName(path),
      kind: path.endsWith(".db") ? ("db" as const) : ("zip" as const),
    })),
  );
  return (await Promise.all(entries)).flat().sort((a, b) => b.time - a.time);
}
