import type { ReadingSpeedFormat } from "@/model/settings/settingsOptions";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { translate } from "@/text/texts";
import { WheelPicker } from "@/ui/pickers/WheelPicker";
import { SettingsPage } from "@/ui/settings/SettingsPage";

declare module "@/ui/navigation/screens" {
  interface Screens {
    reading_speed_setting: object;
  }
}

const FORMATS: readonly ReadingSpeedFormat[] = ["pagesPerMinute", "pagesPerHour"];

function choose(index: number): void {
  locate(SettingsBloc).setUnsaved("readingSpeedFormat", FORMATS[index]!);
}

export default function ReadingSpeedSettingPage() {
  return (
    <SettingsPage
      title={translate("bookSettings.readingSpeed.title")}
      subtitle={translate("bookSettings.readingSpeed.subtitle")}
    >
      <WheelPicker
        label={translate("bookSettings.readingSpeed.title")}
        options={FORMATS.map((format) => translate(`stat.${format}.title`))}
        initialIndex={FORMATS.indexOf(locate(SettingsBloc).settings.readingSpeedFormat)}
        onChange={choose}
      />
    </SettingsPage>
  );
}
