import { engineOfTexts } from "./texts";

const rules = new Intl.PluralRules("en", { type: "ordinal" });
const SUFFIXES: Partial<Record<Intl.LDMLPluralRule, string>> = { one: "st", two: "nd", few: "rd" };

/** A number for a text that counts off: "3rd" in English; the texts of other languages bring their own form. */
export function ordinalText(number: number): string {
  if (engineOfTexts.language !== "en") return String(number);
  return `${number}${SUFFIXES[rules.select(number)] ?? "th"}`;
}
