import { type ShareResult, shareFiles } from "@/platform/share";
import { isOnIPhoneHomeScreen } from "@/platform/webKit";
import { CheckLock } from "@/state/CheckLock";
import { lookupText, translate } from "@/text/texts";
import { showConfirmDialog, showLoadingWhile } from "./dialogs";

/** A file for the reader, and what other apps are told about it. */
interface Parcel {
  file: File;
  title?: string;
  text?: string;
}

/** Hands a file to the reader, to keep or to send on. */
export async function handOverFile(parcel: Parcel): Promise<ShareResult> {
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
async function offer(parcel: Parcel): Promise<ShareResult> {
  for (let problem: string | undefined; ; ) {
    const answer = await showConfirmDialog({
      title: translate("share.ready"),
      message: parcel.file.name,
      secondMessage: problem,
      confirmText: lookupText("export"),
      dismissText: lookupText("close"),
    });
    if (answer !== "ok") return "dismissed";
    const result = await share(parcel);
    if (result === "shared") return result;
    problem = result ? undefined : translate("navigation.workFailed");
  }
}
