let locale = "";

/** Dates are of the one calendar, and digits those that texts with counts have, whatever a device prefers. */
function withPlainDigits(tag: string): string {
  return new Intl.Locale(tag, { calendar: "gregory", numberingSystem: "latn" }).toString();
}

/** Sets how numbers, dates and money are written from now on. A tag that is none counts as American English. */
export function setFormattingLocale(tag: string): void {
  try {
    locale = withPlainDigits(tag);
  } catch {
    locale = withPlainDigits("en-US");
  }
}

setFormattingLocale("en-US");

export function formattingLocale(): string {
  return locale;
}

/** Keeps what was made for each key until the locale changes: formatters are slow to make. */
export function keptForLocale<T>(make: (key: string) => T): (key: string) => T {
  const kept = new Map<string, T>();
  let keptLocale = locale;
  return (key) => {
    if (keptLocale !== locale) kept.clear();
    keptLocale = locale;
    let made = kept.get(key);
    if (made === undefined) {
      made = make(key);
      kept.set(key, made);
    }
    return made;
  };
}
