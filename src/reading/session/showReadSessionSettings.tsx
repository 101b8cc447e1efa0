import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { SwitchRow } from "@/ui/choices/SwitchRow";
import { showSettingsSheet } from "@/ui/settings/showSettingsSheet";

/** What is shown after a session is saved. */
export function showReadSessionSettings(): Promise<void> {
  return showSettingsSheet(translate("readSession.setting.title"), <ReadSessionSettingsPanel />);
}

export function ReadSessionSettingsPanel() {
  const settings = useSettings();
  const row = (name: "showResult" | "showStreak", setting: "readSessionResultShow" | "streakShow") => (
    <SwitchRow
      title={translate(`readSession.setting.${name}.title`)}
      description={translate(`readSession.setting.${name}.desc`)}
      value={settings[setting]}
      onToggle={(isOn) => locate(SettingsBloc).setUnsaved(setting, isOn)}
    />
  );
  return (
    <>
      {row("showResult", "readSessionResultShow")}
      {row("showStreak", "streakShow")}
    </>
  );
}
