import { storedPath } from "@/platform/FileStore";

/** Copies made every day and before most steps that change everything, with the pictures of all copies. */
export const localBackupFolder = "local_backup";

/** Below the documents folder. The others hold what was there before a restore, and before an import. */
export const localBackupFolders = [
  localBackupFolder,
  "restore_rollback_backup",
  "import_rollback_backup",
] as const;

export type LocalBackupFolder = (typeof localBackupFolders)[number];

export const pooledImagesFolder = storedPath(`${localBackupFolder}/images`);
