import { deviceLanguage, deviceLocale } from "./deviceLanguage";
import { setFormattingLocale } from "./formattingLocale";
import { deviceAppLanguage, languageToLocaleTag } from "./languages";
import { engineOfTexts } from "./texts";

type Table = Record<string, string>;

/** A table that cannot be had is no reason to stop: English stands in, and the next change of language asks again. */
async function fetchTable(folder: "langs" | "lib_langs", language: string): Promise<Table | null> {
  try {
    const answer = await fetch(`/res/${folder}/${language}.json`);
    if (answer.ok) return (await answer.json()) as Table;
    console.warn(`No texts in ${folder} for "${language}"`, answer.status);
  } catch (error) {
    console.warn(`No texts in ${folder} for "${language}"`, error);
  }
  return null;
}

async function loadTable(namespace: "app" | "short", language: string): Promise<void> {
  if (engineOfTexts.hasResourceBundle(language, namespace)) return;
  const table = await fetchTable(namespace === "app" ? "langs" : "lib_langs", language);
  if (table) engineOfTexts.addResourceBundle(language, namespace, table);
}

let latest = {};

/**
 * Loads the texts of a language and makes it the present one, with its way of writing numbers and dates. With no
 * language chosen it is the device's, whose country may have ways of its own.
 */
export async function loadTexts(chosen: string | null): Promise<void> {
  const language = chosen ?? deviceAppLanguage();
  const isDevices = chosen === null && language === deviceLanguage();
  const locale = isDevices ? deviceLocale() : languageToLocaleTag(language);

  const load = {};
  latest = load;
  const languages = [...new Set(["en", language])];
  await Promise.all(languages.flatMap((each) => [loadTable("app", each), loadTable("short", each)]));
  if (latest !== load) return;
  setFormattingLocale(locale);
  await engineOfTexts.changeLanguage(language);
}
