import { locate } from "@/platform/locator";
import { deviceAppLanguage, languageDirection } from "@/text/languages";
import { loadTexts } from "@/text/loadTexts";
import { engineOfTexts } from "@/text/texts";
import { SettingsBloc } from "./SettingsBloc";

/** The language that the reader chose, else the device's. */
export function currentAppLanguage(): string {
  return locate(SettingsBloc).settings.language ?? deviceAppLanguage();
}

/** Puts the whole app into a language; null stands for the device's. Nothing is stored. */
export async function applyAppLanguage(language: string | null): Promise<void> {
  await loadTexts(language);
  const { documentElement: page } = document;
  page.lang = engineOfTexts.language;
  page.dir = languageDirection(page.lang);
}
