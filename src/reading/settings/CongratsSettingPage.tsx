import { faCakeCandles } from "@fortawesome/free-solid-svg-icons";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import type { TextKey } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { SwitchTileList } from "@/ui/choices/SwitchTile";
import { SettingsPage } from "@/ui/settings/SettingsPage";

declare module "@/ui/navigation/screens" {
  interface Screens {
    congrats_setting: object;
  }
}

/** What the reader likes to be congratulated on. */
export default function CongratsSettingPage() {
  const settings = useSettings();
  const row = (title: TextKey, setting: "bookDoneCongrats" | "dailyGoalCongrats" | "yearlyGoalCongrats") => ({
    title: translate(title),
    value: settings[setting],
    onIcon: faCakeCandles,
    offIcon: faCakeCandles,
    onToggle: (isOn: boolean) => locate(SettingsBloc).setUnsaved(setting, isOn),
  });
  return (
    <SettingsPage title={translate("congrats.title")} subtitle={translate("congrats.subtitle")}>
      <SwitchTileList
        entries={[
          row("congrats.doneBook", "bookDoneCongrats"),
          row("congrats.dailyGoal", "dailyGoalCongrats"),
          row("congrats.yearlyGoal", "yearlyGoalCongrats"),
        ]}
      />
    </SettingsPage>
  );
}
