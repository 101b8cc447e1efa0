import { faBell } from "@fortawesome/free-regular-svg-icons";
import { faCircleQuestion, faClockRotateLeft, faCloud, faSliders } from "@fortawesome/free-solid-svg-icons";
import { signInAt } from "@/account/handleSignInResult";
import { ProviderIcon } from "@/account/ProviderIcon";
import { locate } from "@/platform/locator";
import { CheckLock } from "@/state/CheckLock";
import { useUser } from "@/state/useUser";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { lookupText, translate } from "@/text/texts";
import { IconTextButton } from "@/ui/buttons/IconTextButton";
import { showLoadingWhile, showMessageDialog } from "@/ui/dialogs/dialogs";
import { Icon } from "@/ui/icons/Icon";
import { pushPage } from "@/ui/navigation/navigator";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { LoadFailedView } from "@/ui/placeholders/LoadFailedView";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { useViewModel } from "@/ui/useViewModel";
import { DriveBackupStore } from "../drive/DriveBackupStore";
import { ICloudBackupStore } from "../icloud/ICloudBackupStore";
import { ICloudFolder } from "../icloud/ICloudFolder";
import { BackupAccountRow } from "./BackupAccountRow";
import { BackupListSection } from "./BackupListSection";
import { BackupPageViewModel } from "./BackupPageViewModel";
import { BackupQuotaView } from "./BackupQuotaView";
import styles from "./BackupScreen.module.css";
import { showBackupGuide } from "./showBackupGuide";
import { showGoogleFetchError } from "./showGoogleFetchError";

declare module "@/ui/navigation/screens" {
  interface Screens {
    backup: { args: { openedFromReminder?: boolean } };
  }
}

/** Whole copies of the reader's data, in an account of his own. */
export default function BackupScreen({ openedFromReminder }: { openedFromReminder?: boolean }) {
  const [state, viewModel] = useViewModel(() => new BackupPageViewModel(() => void showGoogleFetchError()));
  const { status, kind, quota, isUnreachable } = state;
  const user = useUser();
  const isICloudOffered = locate(ICloudFolder).isOffered;
  const hasCloud = kind !== "none" || viewModel.isDriveOffered || isICloudOffered;

  async function connectGoogle(): Promise<void> {
    const connection = await CheckLock.instance.suspendWhile(() => viewModel.connectGoogle());
    if (connection === "noAccount" || connection === "failed") {
      const text = lookupText(connection === "failed" ? "backupCannotFetch" : "signInWithGoogleFailed");
      showMessageDialog(text, { title: lookupText("ouch") });
    }
  }

  return (
    <AppScaffold
      title={translate("backup.title")}
      subtitle={translate("backup.subtitle")}
      actions={[
        ...(hasCloud
          ? [{ icon: faCircleQuestion, label: translate("backup.guide.title"), onTap: showBackupGuide }]
          : []),
        { icon: faSliders, label: translate("backup.settings"), onTap: () => showTaskMenu(hasCloud) },
      ]}
    >
      {status === "loading" && <p className={styles.hint}>{lookupText("backupFetching")}</p>}
      {status === "failure" && (
        <div className={styles.chooser}>
          {viewModel.isDriveOffered && (
            <IconTextButton
              icon={<Icon icon={faCloud} size={24} />}
              label={lookupText("googleDrive")}
              onTap={connectGoogle}
            />
          )}
          {isICloudOffered && (
            <IconTextButton
              icon={<Icon icon={faCloud} size={24} />}
              label={lookupText("iCloudFolder")}
              onTap={() => CheckLock.instance.suspendWhile(() => viewModel.connectICloud())}
            />
          )}
          {isUnreachable ? (
            <LoadFailedView title={lookupText("backupCannotFetch")} onRetry={() => viewModel.retry()} />
          ) : (
            <p className={styles.hint}>{translate(hasCloud ? "backup.orFile" : "backup.noCloud")}</p>
          )}
          <IconTextButton
            icon={<Icon icon={faClockRotateLeft} size={24} />}
            label={translate("backup.toFile")}
            onTap={openFileExport}
          />
        </div>
      )}
      {status === "success" && kind !== "none" && (
        <>
          <BackupAccountRow account={viewModel} onLogOut={() => showLoadingWhile(() => viewModel.logOut())} />
          {kind === "googleDrive" && <BackupQuotaView quota={quota} />}
          {kind === "googleDrive" && !user && (
            <div className={styles.signIn}>
              <p className={styles.hint}>{translate("backup.signIn")}</p>
              <IconTextButton
                icon={<ProviderIcon provider="google.com" size={24} />}
                label={translate("signIn.with.google")}
                onTap={() => signInAt({ provider: "google", joinsBooks: true })}
              />
            </div>
          )}
          <BackupListSection
            key={kind}
            makeStore={() => (kind === "iCloud" ? locate(ICloudBackupStore) : locate(DriveBackupStore))}
            account={viewModel}
            showsTutorial={openedFromReminder ?? false}
          />
        </>
      )}
    </AppScaffold>
  );
}

/** With everything chosen: other kinds of files are no backup. */
async function openFileExport(): Promise<void> {
  await locate(PreferencesRepo).setString("book_export_file_format", "db");
  void pushPage("export");
}

async function showTaskMenu(hasCloud: boolean): Promise<void> {
  const page = await showListPickerSheet({
    title: lookupText("selectTask"),
    options: [
      // Where there is no cloud, nothing could run by itself.
      ...(hasCloud
        ? [
            {
              value: "auto_backup_setting" as const,
              title: translate("backup.auto.title"),
              icon: faClockRotateLeft,
            },
          ]
        : []),
      {
        value: "backup_request_setting" as const,
        title: translate("backup.request.settings.title"),
        icon: faBell,
      },
    ],
  });
  if (page) void pushPage(page);
}
