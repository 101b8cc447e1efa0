import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { UserBloc } from "@/state/UserBloc";
import { useSettings } from "@/state/useSettings";
import { translate, translateCount } from "@/text/texts";
import { SwitchTile } from "@/ui/choices/SwitchTile";
import { WarningBanner } from "@/ui/rows/WarningBanner";
import { SettingsPage } from "@/ui/settings/SettingsPage";
import styles from "../list/BackupList.module.css";
import { NumberSetting } from "./NumberSetting";

declare module "@/ui/navigation/screens" {
  interface Screens {
    auto_backup_setting: object;
  }
}

const HOURS = [24, 48, 72, 96, 120];
const COUNTS = [5, 10, 20, 30];

export default function AutoBackupSettingPage() {
  const { autoBackupEnabled } = useSettings();
  return (
    <SettingsPage title={translate("backup.auto.title")} subtitle={translate("backup.auto.desc")}>
      <div className={styles.list}>
        <SwitchTile
          title={translate("backup.auto.enable")}
          value={autoBackupEnabled}
          onToggle={(isOn) => locate(SettingsBloc).setUnsaved("autoBackupEnabled", isOn)}
        />
        {autoBackupEnabled && (
          <>
            {locate(UserBloc).isSignedIn && <WarningBanner text={translate("backup.auto.warning")} />}
            <NumberSetting
              title={translate("backup.auto.duration")}
              setting="autoBackupDurationInHours"
              values={HOURS}
              textOf={(hours) => translateCount("time.days", hours / 24)}
            />
            <NumberSetting
              title={translate("backup.auto.maxCount")}
              setting="autoBackupMaxCount"
              values={COUNTS}
              textOf={String}
            />
          </>
        )}
      </div>
    </SettingsPage>
  );
}
