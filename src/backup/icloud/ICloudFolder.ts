import { keepHandle, keptHandle } from "@/platform/keptHandles";
import { lookupText } from "@/text/texts";
import { BackupException } from "../cloud/BackupException";

declare global {
  interface Window {
    /** Only browsers on computers have it. */
    showDirectoryPicker?(options: { id: string; mode: "readwrite" }): Promise<FileSystemDirectoryHandle>;
  }
  interface FileSystemHandle {
    queryPermission?(options: { mode: "readwrite" }): Promise<PermissionState>;
    requestPermission?(options: { mode: "readwrite" }): Promise<PermissionState>;
  }
}

const NAME = "icloud";
const mode = "readwrite" as const;

/**
 * The folder that the reader's computer keeps in step with his iCloud. No browser reaches iCloud itself, so he shows us the
 * folder once.
 */
export class ICloudFolder {
  get isOffered(): boolean {
    return window.showDirectoryPicker !== undefined;
  }

  /** Call it within the reader's tap. Answers whether he has chosen one. */
  async choose(): Promise<boolean> {
    const folder = await window.showDirectoryPicker!({ id: NAME, mode }).catch(() => null);
    if (folder) await keepHandle(NAME, folder);
    return folder !== null;
  }

  /** Asks the reader again where the browser wants it, unless nobody is there to answer. */
  async open({ asks = true } = {}): Promise<FileSystemDirectoryHandle> {
    const folder = await keptHandle(NAME).catch(() => undefined);
    let permission = await folder?.queryPermission?.({ mode });
    if (permission === "prompt" && asks) permission = await folder?.requestPermission?.({ mode });
    if (folder && (permission === undefined || permission === "granted")) return folder;
    const code = asks ? "400" : "402";
    throw new BackupException(code, lookupText("backupICloudUnavailable"), "E_CTR");
  }
}
