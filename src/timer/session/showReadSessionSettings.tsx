import { updateSettingFromScreen } from "@/settings/updateSettingFromScreen";
import { locate } from "@/state/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { SwitchRow } from "@/ui/choices/SwitchRow";
import { AppDivider } from "@/ui/layout/AppDivider";
import { showAppBottomSheet } from "@/ui/sheets/openSheet";

/** What is shown after a session is saved. The choice is stored when the sheet closes. */
export async function showReadSessionSettings(): Promise<void> {
  await showAppBottomSheet(<ReadSessionSettingsPanel />, { title: translate("readSession.setting.title") });
  await updateSettingFromScreen();
}

export function ReadSessionSettingsPanel() {
  const settings = useSettings();
  const row = (name: "showResult" | "showStreak", setting: "readSessionResultShow" | "streakShow") => (
    <SwitchRow
      title={translate(`readSession.setting.${name}.title`)}
      description={translate(`readSession.setting.${name}.desc`)}
      value={settings[setting]}
      onToggle={(isOn) =>
        locate(SettingsBloc).change((record) => {
          record[setting] = isOn;
        })
      }
    />
  );
  return (
    <>
      {row("showResult", "readSessionResultShow")}
      <AppDivider />
      {row("showStreak", "streakShow")}
    </>
  );
}
