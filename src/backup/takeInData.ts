import { locate } from "@/platform/locator";
import { restartApp } from "@/state/restartApp";
import { UserBloc } from "@/state/UserBloc";
import type { TextKey } from "@/text/textKeys";
import { lookupText, translate } from "@/text/texts";
import { showConfirmDialog, showLoadingWhile } from "@/ui/dialogs/dialogs";
import { type AccountOptions, whileSyncRests } from "./whileSyncRests";

type TellShare = (share: number) => void;

/**
 * Runs a restore, an import or a merge, and starts the app anew on what it brought. The account of a signed-in reader gets
 * it as a whole. When it fails everything is as it was, and the reader is told.
 */
export async function takeInData(
  work: (tellShare: TellShare) => Promise<unknown>,
  options: AccountOptions,
): Promise<void> {
  const isDone = await showLoadingWhile(
    (tellShare) => whileSyncRests(() => work(tellShare), options),
    lookupText("backupFailToRestore"),
  );
  if (isDone) restartApp();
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
