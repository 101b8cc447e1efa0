import { updateSettingFromScreen } from "@/settings/updateSettingFromScreen";
import { locate } from "@/state/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { SwitchRow } from "@/ui/choices/SwitchRow";
import { showAppBottomSheet } from "@/ui/sheets/openSheet";
import styles from "./showReadSessionSettings.module.css";

/** What is shown after a session is saved. The choice is stored when the sheet closes. */
export async function showReadSessionSettings(): Promise<void> {
  const panel = (
    <div className={styles.sheet}>
      <ReadSessionSettingsPanel />
    </div>
  );
  await showAppBottomSheet(panel, { title: translate("readSession.setting.title"), hasDivider: true });
  await updateSettingFromScreen();
}

export function ReadSessionSettingsPanel() {
  const settings = useSettings();
  return (
    <div className={styles.panel}>
      <SwitchRow
        title={translate("readSession.setting.showResult.title")}
        description={translate("readSession.setting.showResult.desc")}
        value={settings.readSessionResultShow}
        onToggle={(isOn) => locate(SettingsBloc).set("readSessionResultShow", isOn)}
      />
    </div>
  );
}
