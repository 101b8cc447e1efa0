import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { SwitchTileList } from "@/ui/choices/SwitchTile";
import { SettingsPage } from "@/ui/settings/SettingsPage";

declare module "@/ui/navigation/screens" {
  interface Screens {
    read_timer_setting: object;
  }
}

export default function ReadTimerSettingPage() {
  const settings = useSettings();
  const row = (name: "autoStart" | "wakeLock", setting: "autoReadTimerStart" | "wakeLockOnReadTimer") => ({
    title: translate(`bookSettings.readTimer.${name}.title`),
    description: translate(`bookSettings.readTimer.${name}.subtitle`),
    value: settings[setting],
    onToggle: (isOn: boolean) => locate(SettingsBloc).setUnsaved(setting, isOn),
  });
  return (
    <SettingsPage
      title={translate("bookSettings.readTimer.title")}
      subtitle={translate("bookSettings.readTimer.subtitle")}
    >
      <SwitchTileList
        entries={[row("autoStart", "autoReadTimerStart"), row("wakeLock", "wakeLockOnReadTimer")]}
      />
    </SettingsPage>
  );
}
