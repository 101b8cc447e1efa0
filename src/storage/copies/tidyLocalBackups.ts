import { documentsPath, FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logDebug } from "@/platform/log";
import { fileBaseName } from "@/text/fileBaseName";
import { ImagePool } from "./ImagePool";
import { type LocalBackupFolder, localBackupFolders } from "./localBackupFolders";

const KEPT = 10;
const KEPT_MS = 30 * 24 * 60 * 60 * 1000;

/** The copies in a folder, the newest first. */
export async function listBackupFiles(folder: LocalBackupFolder) {
  const files = await locate(FileStore).filesIn(`${documentsPath}/${folder}`);
  return files.filter(({ path }) => !path.endsWith(".json")).sort((a, b) => b.changedAt - a.changedAt);
}

/** Removes all but the newest copies of a folder, and answers with the names of those removed. */
export async function pruneBackupFolder(keep: number, folder: LocalBackupFolder): Promise<string[]> {
  return removeAll((await listBackupFiles(folder)).slice(keep));
}

/** Removes the copies that are a month old, or that ten newer ones have followed, with their pictures. */
export async function tidyLocalBackups(): Promise<void> {
  const removed: string[] = [];
  for (const folder of localBackupFolders) {
    const tooOld = (await listBackupFiles(folder)).filter(
      ({ changedAt }) => changedAt < Date.now() - KEPT_MS,
    );
    removed.push(...(await removeAll(tooOld)), ...(await pruneBackupFolder(KEPT, folder)));
  }
  await locate(ImagePool).release(removed);
}

async function removeAll(files: readonly { path: string }[]): Promise<string[]> {
  for (const { path } of files) {
    logDebug(`remove old backup ... ${path}`);
    await locate(FileStore).remove(path);
  }
  return files.map(({ path }) => fileBaseName(path));
}
