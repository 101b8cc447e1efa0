import type { StreakType } from "@/model/settings/settingsOptions";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { formatNumberGrouped } from "@/text/numbers";
import { translate } from "@/text/texts";
import { ChipChoiceGroup } from "@/ui/choices/ChipChoiceGroup";
import { TitledSection } from "@/ui/headers/TitledSection";
import { SettingsPage } from "@/ui/settings/SettingsPage";

declare module "@/ui/navigation/screens" {
  interface Screens {
    streak_setting: object;
  }
}

const TYPES: readonly StreakType[] = ["daily", "weekly"];
const DAYS = [1, 2, 3, 4, 5, 6, 7];

/** Whether a streak is made of days or of weeks. */
export default function StreakSettingPage() {
  const { streakType, weeklyStreakMinDays } = useSettings();
  const bloc = locate(SettingsBloc);
  return (
    <SettingsPage title={translate("streakSettings.title")} subtitle={translate("streakSettings.subtitle")}>
      <TitledSection title={translate("streakSettings.type.label")} padding={16}>
        <ChipChoiceGroup
          label={translate("streakSettings.type.label")}
          options={TYPES.map((type) => translate(`streakSettings.type.${type}`))}
          selectedIndex={Math.max(0, TYPES.indexOf(streakType))}
          onSelect={(index) => bloc.setUnsaved("streakType", TYPES[index]!)}
        />
      </TitledSection>
      {streakType === "weekly" && (
        <TitledSection title={translate("streakSettings.weeklyMinDays.desc")} padding={16}>
          <ChipChoiceGroup
            label={translate("streakSettings.weeklyMinDays.label")}
            options={DAYS.map(formatNumberGrouped)}
            selectedIndex={Math.max(0, DAYS.indexOf(weeklyStreakMinDays))}
            onSelect={(index) => bloc.setUnsaved("weeklyStreakMinDays", DAYS[index]!)}
          />
        </TitledSection>
      )}
    </SettingsPage>
  );
}
