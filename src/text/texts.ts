import i18next, { type i18n } from "i18next";
import { numberFormatWithFallback } from "./numbers";
import type { ShortTextKey, TextKey } from "./textKeys";

type TextArgument = string | number | null | undefined;
type TextArguments = Record<string, TextArgument> | TextArgument[];

// Keys are whole dotted texts, not paths, so that a key can be searched for as it stands.
export const engineOfTexts: i18n = i18next.createInstance({
  fallbackLng: "en",
  keySeparator: false,
  nsSeparator: false,
  ns: ["app", "short"],
  defaultNS: "app",
  interpolation: { prefix: "{", suffix: "}", escapeValue: false },
  // An argument without a value leaves its placeholder in place.
  missingInterpolationHandler: (_text: string, match: RegExpExecArray) => match[0],
  returnEmptyString: false,
  initAsync: false,
  resources: {},
});
engineOfTexts.init();

function namedArguments(args: TextArguments = {}): Record<string, TextArgument> {
  return Object.fromEntries(Object.entries(args).filter(([, value]) => value !== null));
}

/** The text of a dotted key in the reader's language. A list of arguments fills {0}, {1}; `count` picks the plural. */
export function translate(key: TextKey, args?: TextArguments): string {
  return engineOfTexts.t(key, namedArguments(args));
}

/** The text for a number of things, which is written in groups of thousands. */
export function translateCount(key: TextKey, count: number, others: Record<string, string> = {}): string {
  return engineOfTexts.t(key, {
    count,
    replace: { ...others, count: numberFormatWithFallback("###,###.##").format(count) },
  });
}

/** A short common text ("ok", "cancel"); empty for a key that is not there. */
export function lookupText(key: ShortTextKey, args?: TextArguments): string {
  return engineOfTexts.exists(key, { ns: "short" })
    ? engineOfTexts.t(key, { ns: "short", ...namedArguments(args) })
    : "";
}
