import { locate } from "@/platform/locator";
import { currentAppLanguage } from "@/state/appLanguage";
import { SettingsBloc } from "@/state/SettingsBloc";
import { nativeLanguageName, supportedAppLanguages } from "@/text/languages";
import { translate } from "@/text/texts";
import { WheelPicker } from "@/ui/pickers/WheelPicker";
import { SettingsPage } from "@/ui/settings/SettingsPage";

declare module "@/ui/navigation/screens" {
  interface Screens {
    language_setting: object;
  }
}

const names = supportedAppLanguages.map(nativeLanguageName);

function choose(language: string): void {
  // Who never chose one goes on following the device.
  if (language === currentAppLanguage()) return;
  locate(SettingsBloc).set("language", language);
}

/** The app changes its language when the page is closed: nobody has to find the way back in one he can't read. */
export default function LanguageSettingPage() {
  return (
    <SettingsPage
      title={translate("languageSettings.title")}
      subtitle={translate("languageSettings.subtitle")}
    >
      <WheelPicker
        label={translate("languageSettings.title")}
        options={names}
        initialIndex={supportedAppLanguages.indexOf(currentAppLanguage())}
        onChange={(index) => choose(supportedAppLanguages[index]!)}
      />
    </SettingsPage>
  );
}
