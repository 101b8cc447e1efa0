import { formattingLocale, keptForLocale } from "./formattingLocale";

/**
 * The number format of a pattern such as "#,###.#" in the reader's locale: "0" is a digit that is always
 * written, "#" one that is written when it is needed, and a comma asks for groups of thousands.
 */
export const numberFormatWithFallback = keptForLocale((pattern) => {
  const [whole = "", fraction = ""] = pattern.split(".");
  const zeros = (text: string) => text.replaceAll(/[^0]/g, "").length;
  return new Intl.NumberFormat(formattingLocale(), {
    useGrouping: whole.includes(","),
    minimumIntegerDigits: Math.max(1, zeros(whole)),
    minimumFractionDigits: zeros(fraction),
    maximumFractionDigits: fraction.length,
  });
});

/** A whole number in groups of thousands. */
export function formatNumberGrouped(number: number): string {
  return numberFormatWithFallback("###,###").format(number);
}

/** A number without decimals when it is whole, else with its decimals. */
export function formatNumberCompact(number: number): string {
  return numberFormatWithFallback("0.###").format(number);
}

/** What stands between a number and its decimals: "." or ",". */
export function decimalSign(): string {
  return numberFormatWithFallback("0.0").format(0).charAt(1);
}

const zeroPercent = keptForLocale(() =>
  new Intl.NumberFormat(formattingLocale(), { style: "percent" }).format(0),
);

/** A written number with the percent sign where the reader's language has it: "12.5%", "12,5 %", "%12,5". */
export function withPercentSign(number: string): string {
  return zeroPercent("").replace("0", number);
}

export function zeroPad(number: number, width: number): string {
  return String(number).padStart(width, "0");
}

/** Brings a number to at most two decimals; halves go away from zero. */
export function roundToHundredths(number: number): number {
  return (Math.sign(number) * Math.round(Math.abs(number) * 100)) / 100;
}
