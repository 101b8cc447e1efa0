import { locate } from "@/platform/locator";
import {
  archiveNames,
  type BackupFile,
  type BackupFolder,
  type BackupStore,
  byNewest,
} from "../cloud/BackupStore";
import { sendArchive } from "../cloud/sendArchive";
import { ICloudFolder } from "./ICloudFolder";

const FOLDERS: readonly BackupFolder[] = ["archives", "auto_backups"];

/** Backups in the reader's iCloud: each lies in a folder named by its time, so that none replaces another. */
export class ICloudBackupStore implements BackupStore {
  constructor(private readonly folder = locate(ICloudFolder)) {}

  async list(only?: BackupFolder): Promise<BackupFile[]> {
    const root = await this.folder.open();
    const found: BackupFile[] = [];
    for (const name of only ? [only] : FOLDERS) {
      const folder = await root.getDirectoryHandle(name).catch(() => null);
      for await (const place of folder?.values() ?? []) {
        if (place.kind !== "directory") continue;
        for await (const file of (place as FileSystemDirectoryHandle).values()) {
          if (file.kind !== "file" || file.name.startsWith(".")) continue;
          const { size, lastModified } = await (file as FileSystemFileHandle).getFile();
          const id = `${name}/${place.name}/${file.name}`;
          found.push({ id, name: file.name, size, createdAt: lastModified, isDatabase: false });
        }
      }
    }
    return found.sort(byNewest);
  }

  add(folder: BackupFolder, tellShare: (share: number) => void = () => {}): Promise<void> {
    const send = async (archive: File, tellSent: (share: number) => void) => {
      const time = new Date().toISOString().replaceAll(/\D/g, "").slice(0, 14);
      const place = await this.placeOf(`${folder}/${time}/`, true);
      try {
        const target = await place.getFileHandle(archive.name, { create: true });
        await counted(archive, tellSent).pipeTo(await target.createWritable());
      } catch (error) {
        await this.removePlace(folder, time);
        throw error;
      }
    };
    return sendArchive(archiveNames[folder], send, tellShare);
  }

  /** With the folder that it lies in. */
  async delete({ id }: BackupFile): Promise<void> {
    const [folder, time] = id.split("/") as [string, string];
    await this.removePlace(folder, time);
  }

  async rename(file: BackupFile, name: string): Promise<BackupFile> {
    const place = await this.placeOf(file.id);
    const handle = await place.getFileHandle(file.name);
    await handle.move(place, name);
    return { ...file, name, id: file.id.slice(0, -file.name.length) + name };
  }

  async download(file: BackupFile): Promise<Blob> {
    return (await (await this.placeOf(file.id)).getFileHandle(file.name)).getFile();
  }

  private async removePlace(folder: string, time: string): Promise<void> {
    await (await this.placeOf(`${folder}/`)).removeEntry(time, { recursive: true });
  }

  /** The folder of a path, which is all before its last "/". */
  private async placeOf(path: string, create = false): Promise<FileSystemDirectoryHandle> {
    let folder = await this.folder.open();
    for (const name of path.split("/").slice(0, -1))
      folder = await folder.getDirectoryHandle(name, { create });
    return folder;
  }
}

/** The content of a file, telling how much of it was taken. */
function counted(file: Blob, tellShare: (share: number) => void): ReadableStream<Uint8Array> {
  let taken = 0;
  const counter = new TransformStream<Uint8Array, Uint8Array>({
    transform(piece, stream) {
      taken += piece.length;
      tellShare(taken / file.size);
      stream.enqueue(piece);
    },
  });
  return file.stream().pipeThrough(counter);
}
