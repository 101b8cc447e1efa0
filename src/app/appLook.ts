import { ThemeModel } from "@/model/settings/ThemeModel";
import { locate } from "@/platform/locator";
import { applyAppLanguage } from "@/state/appLanguage";
import { SettingsBloc } from "@/state/SettingsBloc";
import { ThemeBloc } from "@/state/ThemeBloc";
import { applyTheme } from "@/ui/theme/applyTheme";

// The settings can be read only once the databases are open. Until then the app looks as it did when it was left.
// The colours are read by launch.js.
const COLORS = "last_colors";
const LANGUAGE = "last_language";

export function showLastLook(): void {
  if (!localStorage.getItem(COLORS)) applyTheme(ThemeModel.defaultLight());
  void applyAppLanguage(localStorage.getItem(LANGUAGE));
}

/** Shows the theme and the language of the settings, now and whenever they change. */
export async function followLook(): Promise<void> {
  const themes = locate(ThemeBloc);
  const { settings, stream } = locate(SettingsBloc);
  const showTheme = () => {
    applyTheme(themes.theme);
    localStorage.setItem(COLORS, document.documentElement.style.cssText);
  };
  const showLanguage = () => {
    if (settings.language) localStorage.setItem(LANGUAGE, settings.language);
    else localStorage.removeItem(LANGUAGE);
    return applyAppLanguage(settings.language);
  };
  themes.subscribe(showTheme);
  stream.listen(({ keys }) => {
    if (keys.includes("language")) void showLanguage();
  });
  showTheme();
  await showLanguage();
}
