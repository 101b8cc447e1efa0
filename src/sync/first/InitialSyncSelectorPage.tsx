import { useEffect } from "react";
import { locate } from "@/platform/locator";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { lookupText, translate } from "@/text/texts";
import { UnderlinedTextButton } from "@/ui/buttons/UnderlinedTextButton";
import { OptionCard } from "@/ui/cards/OptionCard";
import { showConfirmDialog } from "@/ui/dialogs/dialogs";
import { replaceAllPages, replacePage } from "@/ui/navigation/navigator";
import { useBackGuard, usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import styles from "./InitialSyncSelectorPage.module.css";
import { InitialUpload } from "./InitialUpload";
import { chooseAccountData } from "./openFirstSync";

declare module "@/ui/navigation/screens" {
  interface Screens {
    sync_initial_selector: {
      /** What happens when the reader goes back without a choice. Without it, he can go to his books and choose later. */
      args: { onLeft?: () => void };
    };
  }
}

/** Asks how this device and the account are to meet for the first time. */
export default function InitialSyncSelectorPage({ onLeft }: { onLeft?: () => void }) {
  const page = usePage();
  const results = locate(InitialSyncResultRepo);
  useEffect(() => void results.setSelectorNotFinished(true), [results]);
  useBackGuard(() => {
    onLeft?.();
    return true;
  });

  const download = async () => {
    await chooseAccountData();
    void replacePage(page, "sync_initial_download", { uploadLocalBackup: true });
  };
  const upload = async () => {
    const answer = await showConfirmDialog({
      title: translate("syncInitial.selector.upload.title"),
      message: translate("syncInitial.selector.upload.desc"),
      confirmText: lookupText("yes"),
      dismissText: lookupText("noWaitAMinute"),
    });
    if (answer !== "ok") return;
    const options = { reason: "sync initial selector", replacesAccount: true };
    // Noted down before the question counts as answered: a device that was stopped in between would mix both.
    await locate(InitialUpload).prepare(options);
    await results.setSelectorNotFinished(false);
    void replacePage(page, "sync_initial_upload", options);
  };
  return (
    <AppScaffold
      title={translate("syncInitial.selector.title")}
      subtitle={translate("syncInitial.selector.desc")}
    >
      <div className={styles.choices}>
        <OptionCard
          title={translate("syncInitial.selector.download.title")}
          description={translate("syncInitial.selector.download.desc")}
          onTap={download}
        />
        <span className={styles.or}>{lookupText("or")}</span>
        <UnderlinedTextButton onTap={upload}>
          {translate("syncInitial.selector.upload.title")}
        </UnderlinedTextButton>
        {!onLeft && (
          <UnderlinedTextButton onTap={() => replaceAllPages("main")}>
            {translate("maybeNextTime")}
          </UnderlinedTextButton>
        )}
      </div>
    </AppScaffold>
  );
}
