import { faCloudArrowUp, faTriangleExclamation } from "@fortawesome/free-solid-svg-icons";
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from "react";
import { lookupText } from "@/text/texts";
import { CardBox } from "@/ui/cards/CardBox";
import { ProgressRingView } from "@/ui/charts/ProgressRingView";
import { failureMessage, showMessageDialog } from "@/ui/dialogs/dialogs";
import { showCoachMark } from "@/ui/dialogs/showCoachMark";
import { Icon } from "@/ui/icons/Icon";
import { pushPage } from "@/ui/navigation/navigator";
import { LoadFailedView } from "@/ui/placeholders/LoadFailedView";
import { showTextInputSheet } from "@/ui/sheets/showTextInputSheet";
import { useViewModel } from "@/ui/useViewModel";
import { DriveRequestError } from "../drive/GoogleBackupAccount";
import { BackupRow } from "../list/BackupRow";
import { confirmBackupDeletion, showBackupMenu } from "../list/backupMenu";
import { postponeBackupRequest } from "../reminder/backupReminderTime";
import { backupDisplayName, shareBackup } from "../shareBackup";
import { BackupException } from "./BackupException";
import { BackupListViewModel, type BackupRowState } from "./BackupListViewModel";
import type { BackupPageViewModel } from "./BackupPageViewModel";
import { quotaRatio } from "./BackupQuotaView";
import styles from "./BackupScreen.module.css";
import type { BackupStore } from "./BackupStore";
import { restoreFromCloud } from "./restoreFromCloud";
import { GoogleFetchErrorPanel, showGoogleFetchError } from "./showGoogleFetchError";

interface BackupListSectionProps {
  makeStore: () => BackupStore;
  account: BackupPageViewModel;
  /** Points out how a backup is made, as it does where there is none yet. */
  showsTutorial: boolean;
}

/** The backups of the connected account, and a new one. */
export function BackupListSection({ makeStore, account, showsTutorial }: BackupListSectionProps) {
  const [state, viewModel] = useViewModel(() => new BackupListViewModel(makeStore()));
  const { status, rows, error } = state;
  const isGoogle = account.state.kind === "googleDrive";
  const addCard = useRef<HTMLDivElement>(null);
  const [isTutorialDone, setTutorialDone] = useState(false);

  const isTutorialDue = status === "success" && !isTutorialDone && (showsTutorial || rows.length === 0);
  const add = useEffectEvent(addBackup);
  useEffect(() => {
    if (!isTutorialDue) return;
    const timer = setTimeout(async () => {
      setTutorialDone(true);
      addCard.current!.scrollIntoView({ block: "center" });
      const mark = showCoachMark({ target: addCard.current!, text: lookupText("backupAddTutorial") });
      if (await mark.result) void add();
    }, 500);
    return () => clearTimeout(timer);
  }, [isTutorialDue]);

  /** Where Google refuses us, only a new consent helps. */
  async function tell(failure: unknown, title: string, text: string): Promise<void> {
    const cause = failure instanceof BackupException ? failure.cause : failure;
    if (isGoogle && cause instanceof DriveRequestError && cause.status === 401) {
      await showGoogleFetchError();
      await account.disconnectGoogle();
    } else {
      await showMessageDialog(failureMessage(failure) ?? text, { title });
    }
  }

  async function addBackup(): Promise<void> {
    try {
      if (!(await viewModel.add())) return;
      await postponeBackupRequest();
      void account.loadQuota().catch(() => {});
    } catch (failure) {
      const isRefused = failure instanceof BackupException && failure.code === "200";
      const isFull = isRefused && isGoogle && quotaRatio(account.state.quota) >= 1;
      const text = lookupText(isFull ? "backupGoogleDriveFull" : "backupError");
      await tell(isFull ? null : failure, lookupText("backupAdd"), text);
      // The folder may have gone: the reader chooses it anew.
      if (isRefused && account.state.kind === "iCloud") await account.logOut();
    }
  }

  async function rename(row: BackupRowState): Promise<void> {
    const title = lookupText("backupChangeFileName");
    const name = await showTextInputSheet({
      title,
      header: lookupText("backupChangeFileNameMessage"),
      initialText: row.file!.name,
    });
    if (!name?.trim() || name === row.file!.name) return;
    await viewModel
      .rename(row, name.trim())
      .catch((failure) => tell(failure, title, lookupText("backupChangeFileNameFailed")));
  }

  async function remove(row: BackupRowState): Promise<void> {
    if (!(await confirmBackupDeletion())) return;
    // Who deletes the last one knows how a backup is made.
    setTutorialDone(true);
    await viewModel
      .delete(row)
      .then(() => account.loadQuota().catch(() => {}))
      .catch((failure) => tell(failure, lookupText("backupDelete"), lookupText("backupDeleteFailed")));
  }

  async function openMenu(row: BackupRowState): Promise<void> {
    const file = row.file!;
    const name = backupDisplayName(file.name);
    const fetch = () => viewModel.download(row);
    const option = await showBackupMenu();
    if (option === "restore") await restoreFromCloud(file, fetch);
    if (option === "backupMerge") void pushPage("merge_database", { name: file.name, fetch });
    if (option === "backupChangeFileName") await rename(row);
    if (option === "export") await shareBackup(withTime(name, file.createdAt), fetch);
    if (option === "backupDelete") await remove(row);
  }

  return (
    <>
      {status === "success" && (
        <CardBox ref={addCard} className={styles.add} radius={12} onTap={addBackup}>
          {lookupText("backupAdd")}
          <Icon icon={faCloudArrowUp} size={40} />
        </CardBox>
      )}
      {status === "loading" && <p className={styles.hint}>{lookupText("backupFetching")}</p>}
      {status === "failure" &&
        (error instanceof BackupException && error.code === "0" ? (
          <LoadFailedView title={error.message} onRetry={() => viewModel.load()} />
        ) : (
          <Problem>{explain(error, isGoogle)}</Problem>
        ))}
      {status === "success" && rows.length === 0 && (
        <p className={styles.hint}>{lookupText("backupNoBackups")}</p>
      )}
      {rows.map((row) => (
        <div key={row.key} className={`${styles.slot} ${row.status === "gone" ? styles.gone : ""}`}>
          <div>
            <BackupListRow row={row} onTap={() => openMenu(row)} />
          </div>
        </div>
      ))}
    </>
  );
}

function BackupListRow({ row, onTap }: { row: BackupRowState; onTap: () => void }) {
  const { status, file, progress } = row;
  if (status === "adding") {
    return (
      <div className={styles.busy} role="status">
        {lookupText("backupAdding")}
        <ProgressRingView progress={progress / 100} size={48} trackWidth={2} progressWidth={4} />
      </div>
    );
  }
  if (status === "updating") return <div className={styles.busy}>{lookupText("backupUpdating")}</div>;
  if (status === "deleting") {
    return <div className={`${styles.busy} ${styles.deleting}`}>{lookupText("backupDeleting")}</div>;
  }
  return <BackupRow name={file!.name} time={file!.createdAt} size={file!.size} onTap={onTap} />;
}

function Problem({ children }: { children: ReactNode }) {
  return (
    <div className={styles.problem} role="alert">
      <Icon icon={faTriangleExclamation} size={20} color="#9e9e9e" />
      <div>{children}</div>
    </div>
  );
}

function explain(error: unknown, isGoogle: boolean): ReactNode {
  const message = error instanceof Error ? error.message : String(error);
  if (isGoogle) return <GoogleFetchErrorPanel message={message} />;
  if (error instanceof BackupException && error.code === "400") {
    return (
      <>
        <p>{lookupText("backupICloudUnavailable")}</p>
        <p>{lookupText("backupICloudUnavailableSteps")}</p>
      </>
    );
  }
  return [lookupText("backupCannotFetch"), lookupText("checkInternetConnection"), message].join("\n\n");
}

/** "verolind_20260501_183000" */
function withTime(name: string, time: number | null): string {
  if (time === null) return name;
  const date = new Date(time - new Date(time).getTimezoneOffset() * 60_000).toISOString();
  return `${name}_${date.slice(0, 10).replaceAll("-", "")}_${date.slice(11, 19).replaceAll(":", "")}`;
}
