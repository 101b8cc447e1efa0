import { useSettings } from "@/state/useSettings";
import { formatUserDate, timePattern } from "@/text/dates";
import { lookupText, translate } from "@/text/texts";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import { pushPage } from "@/ui/navigation/navigator";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { LoadFailedView } from "@/ui/placeholders/LoadFailedView";
import { useViewModel } from "@/ui/useViewModel";
import styles from "../list/BackupList.module.css";
import { BackupRow } from "../list/BackupRow";
import { confirmBackupDeletion, showBackupMenu } from "../list/backupMenu";
import { backupDisplayName, shareBackup } from "../shareBackup";
import { confirmRestore, replaceData } from "../takeInData";
import { type LocalBackupEntry, LocalBackupsViewModel } from "./LocalBackupsViewModel";

declare module "@/ui/navigation/screens" {
  interface Screens {
    temp_backup: object;
  }
}

/** The copies that the app makes by itself. */
export default function TempBackupPage() {
  const [{ entries, failed }, viewModel] = useViewModel(() => new LocalBackupsViewModel());

  const { dateFormat, timeFormat24 } = useSettings();
  const titleOf = ({ time }: LocalBackupEntry) =>
    formatUserDate(time, `${dateFormat} ${timePattern(timeFormat24)}`);

  async function openMenu(entry: LocalBackupEntry): Promise<void> {
    const option = await showBackupMenu({ canRename: false });
    if (option === "restore" && (await confirmRestore())) {
      await replaceData(
        (tellShare) => viewModel.restore(entry, tellShare),
        "restore from user's temp backup",
      );
    }
    if (option === "backupMerge") {
      void pushPage("merge_database", { name: titleOf(entry), fetch: () => viewModel.archiveOf(entry) });
    }
    if (option === "export")
      await shareBackup(backupDisplayName(entry.name), () => viewModel.archiveOf(entry));
    if (option === "backupDelete" && (await confirmBackupDeletion())) {
      await tellIfFailing(() => viewModel.delete(entry));
    }
  }

  return (
    <AppScaffold
      title={translate("laboratory.tempBackup.title")}
      subtitle={translate("laboratory.tempBackup.subtitle")}
    >
      {failed && <LoadFailedView onRetry={() => viewModel.load()} />}
      {!failed && entries === null && <p className={styles.hint}>{lookupText("backupFetching")}</p>}
      {entries?.length === 0 && <p className={styles.hint}>{lookupText("backupNoBackups")}</p>}
      <div className={styles.list}>
        {entries?.map((entry) => (
          <BackupRow
            key={entry.path}
            name={titleOf(entry)}
            time={entry.time}
            size={entry.size}
            place={translate(`laboratory.tempBackup.${entry.folder}`)}
            onTap={() => openMenu(entry)}
          />
        ))}
      </div>
    </AppScaffold>
  );
}
