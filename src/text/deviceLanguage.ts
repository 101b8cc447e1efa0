/** The language that the phone or browser is set to, without its region: "en". */
export function deviceLanguage(): string {
  return new Intl.Locale(Intl.DateTimeFormat().resolvedOptions().locale).language;
}
