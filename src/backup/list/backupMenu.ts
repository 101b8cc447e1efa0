import {
  faCodeMerge,
  faFileExport,
  faPen,
  faRotateLeft,
  faTrashCan,
} from "@fortawesome/free-solid-svg-icons";
import { lookupText } from "@/text/texts";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { showTypedNumberDeleteConfirmDialog } from "@/ui/sheets/showTypedNumberDeleteConfirmDialog";

const options = [
  { value: "restore", icon: faRotateLeft },
  { value: "backupMerge", icon: faCodeMerge },
  { value: "backupChangeFileName", icon: faPen },
  { value: "export", icon: faFileExport },
  { value: "backupDelete", icon: faTrashCan },
] as const;

type BackupMenuOption = (typeof options)[number]["value"];

/** What can be done with a backup; safety copies keep their names. */
export function showBackupMenu({ canRename = true } = {}): Promise<BackupMenuOption | undefined> {
  return showListPickerSheet<BackupMenuOption>({
    title: lookupText("selectTask"),
    options: options
      .filter(({ value }) => canRename || value !== "backupChangeFileName")
      .map((option) => ({ ...option, title: lookupText(option.value) })),
  });
}

export async function confirmBackupDeletion(): Promise<boolean> {
  const texts = { title: lookupText("backupDelete"), message: lookupText("backupDeleteConfirmMessage") };
  return (await showTypedNumberDeleteConfirmDialog(texts)) === true;
}
