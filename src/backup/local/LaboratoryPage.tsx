import { useEffect, useState } from "react";
import { AppTab } from "@/platform/AppTab";
import { locate } from "@/platform/locator";
import { SyncLogDatabase } from "@/storage/databases";
import { UploadDeltaFailLogRepo } from "@/storage/sync/UploadDeltaFailLogRepo";
import { formatByteSize } from "@/text/formatByteSize";
import { translate } from "@/text/texts";
import { OptionCard } from "@/ui/cards/OptionCard";
import { pushPage } from "@/ui/navigation/navigator";
import { AppScaffold } from "@/ui/page/AppScaffold";
import styles from "../list/BackupList.module.css";
import { exportLogZip } from "./exportLogZip";

declare module "@/ui/navigation/screens" {
  interface Screens {
    laboratory: object;
  }
}

/** What helps when data seem lost, or don't reach the other devices. */
export default function LaboratoryPage() {
  const [logSize, setLogSize] = useState(0);
  useEffect(() => void measureLog().then(setLogSize), []);
  return (
    <AppScaffold title={translate("laboratory.title")}>
      <div className={styles.list}>
        <OptionCard title={translate("laboratory.tempBackup.title")} onTap={() => pushPage("temp_backup")} />
        <OptionCard
          title={translate("laboratory.mergeDatabase.title")}
          onTap={() => pushPage("merge_database")}
        />
        {logSize > 0 && (
          <OptionCard
            title={translate("laboratory.log.title")}
            description={`Sync log: ${formatByteSize(logSize)}`}
            onTap={exportLogZip}
          />
        )}
      </div>
    </AppScaffold>
  );
}

/** An empty log has a size, too, but nothing to tell. */
async function measureLog(): Promise<number> {
  if ((await locate(UploadDeltaFailLogRepo).count()) === 0) return 0;
  return (await locate(AppTab).databases.read(locate(SyncLogDatabase).path)).length;
}
