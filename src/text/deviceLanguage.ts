/** The locale that the phone or browser is set to: "en-GB". */
export function deviceLocale(): string {
  return Intl.DateTimeFormat().resolvedOptions().locale;
}

/** Its language alone: "en". */
export function deviceLanguage(): string {
  return new Intl.Locale(deviceLocale()).language;
}
