import { useState } from "react";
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

/** The app changes its language when the page is closed: nobody has to find the way back in one he can't read. */
export default function LanguageSettingPage() {
  const settings = locate(SettingsBloc);
  const [before] = useState(() => ({ shown: currentAppLanguage(), chosen: settings.settings.language }));
  // Who never chose one, and comes back to the first, goes on following the device.
  const choose = (language: string) =>
    settings.setUnsaved("language", language === before.shown ? before.chosen : language);
  return (
    <SettingsPage
      storesAtRest={false}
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
