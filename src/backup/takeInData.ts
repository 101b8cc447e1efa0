import { locate } from "@/platform/locator";
import { restartApp } from "@/state/restartApp";
import { UserBloc } from "@/state/UserBloc";
import type { TextKey } from "@/text/textKeys";
import { lookupText, translate } from "@/text/texts";
import { showConfirmDialog, showLoadingWhile } from "@/ui/dialogs/dialogs";
import { whileReplacing, whileSyncRests } from "./whileSyncRests";

type TellShare = (share: number) => void;

/**
 * Runs a restore, and starts the app anew on what it brought. The account of a signed-in reader gets it as a whole. When it
 * fails everything is as it was, and the reader is told.
 */
export function replaceData(work: (tellShare: TellShare) => Promise<unknown>, reason: string): Promise<void> {
  return takeIn((tellShare) => whileReplacing(() => work(tellShare), reason));
}

/** The same for a merge. Nothing that the account has is replaced: what is new to it travels as changes. */
export function joinData(work: (tellShare: TellShare) => Promise<unknown>): Promise<void> {
  return takeIn((tellShare) => whileSyncRests(() => work(tellShare)));
}

async function takeIn(work: (tellShare: TellShare) => Promise<void>): Promise<void> {
  if (await showLoadingWhile(work, lookupText("backupFailToRestore"))) restartApp();
}

/** Asks before everything is replaced; a signed-in reader hears that this concerns all of his devices. */
export function confirmRestore(message = lookupText("backupRestoreConfirm")): Promise<boolean> {
  const { isSignedIn } = locate(UserBloc);
  return confirm(isSignedIn ? translate("backup.confirmOverwriteServer") : message, lookupText("restore"));
}

/** Asks a signed-in reader alone: what comes in goes to all of his devices. */
export async function confirmForAccount(question: TextKey, answer: TextKey): Promise<boolean> {
  return !locate(UserBloc).isSignedIn || confirm(translate(question), translate(answer));
}

async function confirm(message: string, confirmText: string): Promise<boolean> {
  const [title, dismissText] = [lookupText("hey"), lookupText("noWaitAMinute")];
  return (await showConfirmDialog({ title, message, confirmText, dismissText })) === "ok";
}
