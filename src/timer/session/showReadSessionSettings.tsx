import { updateSettingFromScreen } from "@/settings/updateSettingFromScreen";
import { locate } from "@/state/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { SwitchRow } from "@/ui/choices/SwitchRow";
import { AppDivider } from "@/ui/layout/AppDivider";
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
  const row = (name: "showResult" | "showStreak", setting: "readSessionResultShow" | "streakShow") => (
    <SwitchRow
      title={translate(`readSession.setting.${name}.title`)}
      description={translate(`readSession.setting.${name}.desc`)}
      value={settings[setting]}
      onToggle={(isOn) => locate(SettingsBloc).set(setting, isOn)}
    />
  );
  return (
    <div className={styles.panel}>
      {row("showResult", "readSessionResultShow")}
      <AppDivider color="var(--line)" />
      {row("showStreak", "streakShow")}
    </div>
  );
}
