import { documentsPath, FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { uniqueFileName } from "@/platform/uniqueFileName";
import { CleanDataFolderUseCase } from "@/storage/copies/CleanDataFolderUseCase";
import { deleteDanglingImages } from "@/storage/copies/deleteDanglingImages";
import { ImagePool } from "@/storage/copies/ImagePool";
import { MakeLocalBackupUseCase } from "@/storage/copies/MakeLocalBackupUseCase";
import { RestoreLocalDatabaseFileUseCase } from "@/storage/copies/RestoreLocalDatabaseFileUseCase";
import { lookupText } from "@/text/texts";
import { showLoadingWhile } from "@/ui/dialogs/dialogs";
import { confirmRestore, replaceData } from "../takeInData";
import type { BackupFile } from "./BackupStore";

const ROLLBACK = "restore_rollback_backup";

/** Puts a backup in the place of everything, once the reader has seen how much smaller it is. */
export async function restoreFromCloud(backup: BackupFile, fetch: () => Promise<Blob>): Promise<void> {
  let copy: File | undefined;
  await showLoadingWhile(async () => {
    copy = await keepPresentData();
  });
  if (!(await confirmRestore(questionFor(backup.size, copy?.size)))) return discard(copy);
  const restore = async (tellShare: (share: number) => void) => {
    const content = await fetch();
    if (backup.isDatabase) return locate(RestoreLocalDatabaseFileUseCase).call(content);
    return locate(CleanDataFolderUseCase).call(content, tellShare);
  };
  await replaceData(restore, "restore from user's backup");
}

/** Without it the reader may still go on. */
async function keepPresentData(): Promise<File | undefined> {
  try {
    await deleteDanglingImages({ force: true });
    return await locate(MakeLocalBackupUseCase).call(ROLLBACK, uniqueFileName("backup", "db"));
  } catch (error) {
    logError("The present data can't be kept aside", error);
    return undefined;
  }
}

/** A backup that is much smaller than the present database may be the wrong one. */
function questionFor(size: number, presentSize = size): string {
  const ratio = presentSize > 0 ? size / presentSize : 1;
  if (ratio >= 0.5) return lookupText("backupRestoreConfirm");
  return lookupText("backupRestoreSizeAlert", { percent: Math.max(1, ratio * 100).toFixed(0) });
}

async function discard(copy: File | undefined): Promise<void> {
  if (!copy) return;
  await locate(ImagePool).release([copy.name]);
  await locate(FileStore).remove(`${documentsPath}/${ROLLBACK}/${copy.name}`);
}
