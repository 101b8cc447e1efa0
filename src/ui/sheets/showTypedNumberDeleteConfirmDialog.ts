import { lookupText } from "@/text/texts";
import { showConfirmDialog } from "../dialogs/dialogs";
import { showTypedNumberConfirmSheet } from "./showTypedNumberConfirmSheet";

interface DeleteConfirmation {
  title: string;
  /** The reader's setting: "withNumber" or "withoutNumber". With any other text nothing is asked. */
  mode: string;
  message: string;
  /** Shown with the number that is to be typed. */
  messageWithNumber: string;
}

/** Asks before something is deleted, as the reader likes to be asked. Only `true` allows it. */
export async function showTypedNumberDeleteConfirmDialog(
  question: DeleteConfirmation,
): Promise<boolean | undefined> {
  const { title, mode, message, messageWithNumber } = question;
  if (mode === "withNumber") return showTypedNumberConfirmSheet({ title, message: messageWithNumber });
  if (mode !== "withoutNumber") return undefined;
  const confirmText = lookupText("deleteConfirm");
  const dismissText = lookupText("noWaitAMinute");
  return (await showConfirmDialog({ title, message, confirmText, dismissText })) === "ok";
}
