import { type ShareResult, shareFiles } from "@/platform/share";
import { isOnIPhoneHomeScreen } from "@/platform/webKit";
import { CheckLock } from "@/state/CheckLock";
import { lookupText, translate } from "@/text/texts";
import { showConfirmDialog, showLoadingWhile, showMessageDialog } from "./dialogs";

/** A file for the reader, and what other apps are told about it. */
interface Parcel {
  file: File;
  title?: string;
  text?: string;
}

/** Hands a file to the reader, to keep or to send on. Answers with nothing when that failed, which he is told. */
export async function handOverFile(parcel: Parcel): Promise<ShareResult | undefined> {
  return (await share(parcel)) ?? offer(parcel);
}

/**
 * The same with a file that is made first, under the loading overlay; there may turn out to be none. Answers with nothing when
 * that failed, which the reader is told.
 */
export async function makeAndHandOver(
  make: (tellShare: (share: number) => void) => Promise<Parcel | undefined>,
  failureText?: string,
): Promise<ShareResult | undefined> {
  let parcel: Parcel | undefined;
  let result: ShareResult | undefined;
  const isMade = await showLoadingWhile(async (tellShare) => {
    parcel = await make(tellShare);
    // There the share sheet is the way to save a file, and would save the words beside it.
    if (parcel && isOnIPhoneHomeScreen()) parcel = { file: parcel.file };
    result = parcel ? await share(parcel) : "dismissed";
  }, failureText);
  return isMade ? (result ?? offer(parcel!)) : undefined;
}

function share({ file, ...words }: Parcel): Promise<ShareResult | undefined> {
  return CheckLock.instance.suspendWhile(() => shareFiles([file], words));
}

/**
 * An app on an iPhone's home screen has no downloads, and its share sheet opens only right after a tap. So the file waits for
 * another one, until the reader has taken it or closes the dialog.
 */
async function offer(parcel: Parcel): Promise<ShareResult | undefined> {
  let result: ShareResult | undefined = "dismissed";
  while (result === "dismissed") {
    const answer = await showConfirmDialog({
      title: translate("share.ready"),
      message: parcel.file.name,
      confirmText: lookupText("export"),
      dismissText: lookupText("close"),
    });
    if (answer !== "ok") return "dismissed";
    result = await share(parcel);
  }
  // An iPhone that has rested for long can't read the file any more: it has to be made anew.
  if (!result) showMessageDialog(translate("navigation.workFailed"));
  return result;
}
