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
  return (
    <SwitchRow
      title={translate("readSession.setting.showResult.title")}
      description={translate("readSession.setting.showResult.desc")}
      value={settings.readSessionResultShow}
      onToggle={(isOn) => locate(SettingsBloc).set("readSessionResultShow", isOn)}
    />
  );
}
