import { locate } from "@/platform/locator";
import { lookupText } from "@/text/texts";
import { BackupException } from "../cloud/BackupException";
import {
  archiveNames,
  type BackupFile,
  type BackupFolder,
  type BackupStore,
  byNewest,
} from "../cloud/BackupStore";
import { sendArchive } from "../cloud/sendArchive";
import { GoogleBackupAccount } from "./GoogleBackupAccount";
import { uploadInParts } from "./uploadToDrive";

const FOLDER = "application/vnd.google-apps.folder";
const FILES = "/drive/v3/files";
const SPACE = "appDataFolder";

interface DriveFile {
  id: string;
  name: string;
  size?: string;
  createdTime?: string;
  parents?: string[];
}

export interface DriveStorageQuota {
  /** Missing for unlimited room. */
  limit?: number;
  usage?: number;
}

/** Backups in the part of the reader's Google Drive that only this app sees. */
export class DriveBackupStore implements BackupStore {
  constructor(private readonly account = locate(GoogleBackupAccount)) {}

  async quota(): Promise<DriveStorageQuota> {
    const answer = await this.account.request("/drive/v3/about?fields=storageQuota");
    const { limit, usage } = (await answer.json()).storageQuota ?? {};
    const number = (text?: string) => (text === undefined ? undefined : Number(text));
    return { limit: number(limit), usage: number(usage) };
  }

  async list(folder?: BackupFolder): Promise<BackupFile[]> {
    const archives = await this.findFolders("archives");
    const autoBackups = await this.findFolders("auto_backups");
    const known = [...archives, ...autoBackups];
    const found = new Map<string, DriveFile>();
    const asked = { archives: [archives], auto_backups: [autoBackups] };
    for (const ids of folder ? asked[folder] : [archives, autoBackups]) {
      // Without the folder the listing has every file of the app, also those of the other folder.
      for (const file of await this.listIn(ids)) found.set(file.id, file);
    }
    return [...found.values()]
      .filter(({ parents }) => !folder || parents?.some((id) => asked[folder][0]!.includes(id)))
      .map((file) => toBackupFile(file, known))
      .sort(byNewest);
  }

  add(folder: BackupFolder, tellShare: (share: number) => void = () => {}): Promise<void> {
    const send = async (archive: File, tellSent: (share: number) => void) => {
      const [parent = await this.createFolder(folder)] = await this.findFolders(folder);
      const session = await this.account.request(
        `/upload${FILES}?uploadType=resumable`,
        json("POST", { name: archive.name, parents: [parent] }),
      );
      await uploadInParts(session.headers.get("Location")!, archive, tellSent);
    };
    return sendArchive(archiveNames[folder], send, tellShare, lookupText("backupErrorGoogle"));
  }

  async delete({ id }: BackupFile): Promise<void> {
    try {
      await this.account.request(`${FILES}/${id}`, { method: "DELETE" });
    } catch (error) {
      if (error instanceof BackupException) throw error;
      throw new BackupException("300", lookupText("backupDeleteFailed"), error);
    }
  }

  async rename(file: BackupFile, name: string): Promise<BackupFile> {
    await this.account.request(`${FILES}/${file.id}`, json("PATCH", { name }));
    return { ...file, name };
  }

  async download({ id }: BackupFile): Promise<Blob> {
    const answer = await this.account.request(`${FILES}/${id}?alt=media`);
    return answer.blob().catch((error) => {
      throw new BackupException("9999", lookupText("backupNoNetwork"), error);
    });
  }

  /** Several may bear one name. */
  private async findFolders(name: string): Promise<string[]> {
    const found = await this.find(`mimeType = '${FOLDER}' and name = '${name}'`, "files(id)");
    return found.map(({ id }) => id);
  }

  private listIn(folders: readonly string[]): Promise<DriveFile[]> {
    const places = folders.map((id) => `'${id}' in parents`).join(" or ");
    const query = `mimeType != '${FOLDER}'${places && ` and (${places})`}`;
    return this.find(query, "files(id, name, size, createdTime, modifiedTime, parents)");
  }

  private async find(q: string, fields: string): Promise<DriveFile[]> {
    const order = { orderBy: "createdTime desc", pageSize: "1000" };
    const query = new URLSearchParams({ q, fields, spaces: SPACE, ...order });
    const answer = await this.account.request(`${FILES}?${query}`);
    return (await answer.json()).files ?? [];
  }

  private async createFolder(name: string): Promise<string> {
    const folder = { name, parents: [SPACE], mimeType: FOLDER };
    return (await (await this.account.request(FILES, json("POST", folder))).json()).id;
  }
}

function toBackupFile(
  { id, name, size, createdTime, parents = [] }: DriveFile,
  folders: readonly string[],
): BackupFile {
  return {
    id,
    name,
    size: Number(size ?? 0),
    createdAt: createdTime ? Date.parse(createdTime) : null,
    isDatabase: !parents.some((parent) => folders.includes(parent)),
  };
}

function json(method: string, content: object): RequestInit {
  return { method, body: JSON.stringify(content), headers: { "Content-Type": "application/json" } };
}
