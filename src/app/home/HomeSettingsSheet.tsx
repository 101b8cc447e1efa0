import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { CheckSwitchRow } from "@/ui/choices/CheckSwitchRow";
import { showSettingsSheet } from "@/ui/settings/showSettingsSheet";

function HomeSettings() {
  const { homeShowRemainTimeInIngBooks } = useSettings();
  return (
    <CheckSwitchRow
      title={translate("home.setting.showRemainTimeInIngBooks.title")}
      description={translate("home.setting.showRemainTimeInIngBooks.desc")}
      value={homeShowRemainTimeInIngBooks}
      onToggle={(isOn) => locate(SettingsBloc).setUnsaved("homeShowRemainTimeInIngBooks", isOn)}
    />
  );
}

/** What the home page shows. */
export function openHomeSettings(): Promise<void> {
  return showSettingsSheet(translate("home.setting.title"), <HomeSettings />);
}
