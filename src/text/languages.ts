import { deviceLanguage } from "./deviceLanguage";

interface Language {
  /** The language's name in itself. */
  name: string;
  /** The country whose way of writing numbers and dates goes with it. */
  country: string;
}

/** The languages of the app, in the order in which they are offered. */
const LANGUAGES: Record<string, Language> = {
  en: { name: "English", country: "US" },
  ko: { name: "한국어", country: "KR" },
  es: { name: "español", country: "ES" },
  fr: { name: "Français", country: "FR" },
  ja: { name: "日本語", country: "JP" },
  zh: { name: "中文", country: "CN" },
  ru: { name: "Русский язык", country: "RU" },
  uk: { name: "українська", country: "UA" },
  ar: { name: "العربية", country: "AE" },
  de: { name: "Deutsch", country: "DE" },
  it: { name: "Italiano", country: "IT" },
  pt: { name: "Português", country: "BR" },
  tr: { name: "Türkçe", country: "TR" },
  id: { name: "Bahasa Indonesia", country: "ID" },
  pl: { name: "polski", country: "PL" },
};

export const supportedAppLanguages: readonly string[] = Object.keys(LANGUAGES);

/** The device's language, or English when the app does not speak it. */
export function deviceAppLanguage(): string {
  const language = deviceLanguage();
  return supportedAppLanguages.includes(language) ? language : "en";
}

function languageOf(code: string): Language | null {
  return Object.hasOwn(LANGUAGES, code) ? LANGUAGES[code]! : null;
}

/** The language's name in itself; empty for one that the app does not speak. */
export function nativeLanguageName(code: string): string {
  return languageOf(code)?.name ?? "";
}

export function languageDirection(code: string): "ltr" | "rtl" {
  return code === "ar" ? "rtl" : "ltr";
}

/** The locale that a language is written in; American English for one that the app does not speak. */
export function languageToLocaleTag(code: string): string {
  const language = languageOf(code);
  return language ? `${code}-${language.country}` : "en-US";
}
