import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { lookupText } from "@/text/texts";
import { showConfirmDialog } from "../dialogs/dialogs";
import { showTypedNumberConfirmSheet } from "./showTypedNumberConfirmSheet";

interface DeleteConfirmation {
  title: string;
  message: string;
  /** Shown with the number that is to be typed; the same message when not given. */
  messageWithNumber?: string;
  /** "withNumber" or "withoutNumber", as the reader has set it when not given. With any other text nothing is asked. */
  mode?: string;
}

/** Asks before something is deleted, as the reader likes to be asked. Only `true` allows it. */
export async function showTypedNumberDeleteConfirmDialog(
  question: DeleteConfirmation,
): Promise<boolean | undefined> {
  const { title, message, messageWithNumber = message } = question;
  const { mode = locate(SettingsBloc).settings.deleteModalType } = question;
  if (mode === "withNumber") return showTypedNumberConfirmSheet({ title, message: messageWithNumber });
  if (mode !== "withoutNumber") return undefined;
  const confirmText = lookupText("deleteConfirm");
  const dismissText = lookupText("noWaitAMinute");
  return (await showConfirmDialog({ title, message, confirmText, dismissText })) === "ok";
}
