import { translate, translateCount } from "@/text/texts";
import { SettingsPage } from "@/ui/settings/SettingsPage";
import { NumberSetting } from "./NumberSetting";

declare module "@/ui/navigation/screens" {
  interface Screens {
    backup_request_setting: object;
  }
}

const DAYS = [1, 3, 7, 14, 30];

export default function BackupRequestSettingPage() {
  return (
    <SettingsPage
      title={translate("backup.request.settings.title")}
      subtitle={translate("backup.request.settings.desc")}
    >
      <NumberSetting
        title={translate("backup.request.settings.duration")}
        setting="backupRequestDurationInDays"
        values={DAYS}
        textOf={(days) => translateCount("time.days", days)}
      />
    </SettingsPage>
  );
}
