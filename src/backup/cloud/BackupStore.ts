export interface BackupFile {
  id: string;
  name: string;
  size: number;
  /** In epoch milliseconds; null when nobody knows. */
  createdAt: number | null;
  /** The oldest versions kept a bare database, without pictures. */
  isDatabase: boolean;
}

/** Backups by hand and automatic ones are kept apart: only the latter are thinned out. */
export type BackupFolder = "archives" | "auto_backups";

/** Where backups lie outside this device. */
export interface BackupStore {
  /** The newest first; those of both folders when none is named. */
  list(folder?: BackupFolder): Promise<BackupFile[]>;
  /** Packs all data and sends them there. */
  add(folder: BackupFolder, tellShare?: (share: number) => void): Promise<void>;
  delete(file: BackupFile): Promise<void>;
  /** Answers with the file under its new name. */
  rename(file: BackupFile, name: string): Promise<BackupFile>;
  download(file: BackupFile): Promise<Blob>;
}

export const archiveNames: Record<BackupFolder, string> = {
  archives: "verolind.zip",
  auto_backups: "auto_backup.zip",
};

export function byNewest(a: BackupFile, b: BackupFile): number {
  return (b.createdAt ?? 0) - (a.createdAt ?? 0);
}
