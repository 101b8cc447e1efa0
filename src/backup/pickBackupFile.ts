import { pickFile } from "@/platform/pickFile";
import { CheckLock } from "@/state/CheckLock";
import { translate } from "@/text/texts";

export interface PickedBackup {
  file: File | null;
  /** Why there is none; empty when there is one. */
  message: string;
}

/** Lets the reader choose a backup among his files. */
export async function pickBackupFile(): Promise<PickedBackup> {
  const file = await CheckLock.instance.suspendWhile(() => pickFile());
  if (!file) return { file: null, message: translate("import.error.noImportModel") };
  if (!/(zip|verolind)$/i.test(file.name)) return { file: null, message: translate("import.error.noBackup") };
  return { file, message: "" };
}
