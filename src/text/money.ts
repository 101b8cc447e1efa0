import { defaultCurrencyCode } from "./currencies";
import { formattingLocale, keptForLocale } from "./formattingLocale";
import { normalizeEasternDigits } from "./typedNumbers";

/** Records of other apps can hold anything as a currency ("€"); then the amount is written with that beside it. */
function options(currency: string): Intl.NumberFormatOptions {
  if (/^[a-z]{3}$/i.test(currency)) return { style: "currency", currency };
  return { minimumFractionDigits: 2, maximumFractionDigits: 2 };
}

const formatOf = keptForLocale((currency) => new Intl.NumberFormat(formattingLocale(), options(currency)));

/** An amount in its currency; without a code in the reader's own. */
export function formatMoney(amount: number, code: string | null): string {
  const currency = code || defaultCurrencyCode();
  const format = formatOf(currency);
  const text = format.format(amount);
  return format.resolvedOptions().style === "currency" ? text : `${text} ${currency}`;
}

/** How many digits the currency has after the decimal point. */
export function currencyDecimalDigits(code: string | null): number {
  return formatOf(code || defaultCurrencyCode()).resolvedOptions().maximumFractionDigits ?? 2;
}

/**
 * The amount that is typed into a price field, where digits fill up from the right and signs are written by
 * themselves: "1", "12" and "123" are 0.01, 0.12 and 1.23 dollars.
 */
export function parseTypedMoney(text: string, code: string | null): number {
  const digits = normalizeEasternDigits(text).replaceAll(/[^0-9]/g, "");
  const amount = Number(digits) / 10 ** currencyDecimalDigits(code);
  return /[-\u2212]/.test(text) ? -amount : amount;
}

/** The amount after the reader has typed into the text of another one. */
export function typeMoney(before: string, typed: string, code: string | null): number {
  const amount = parseTypedMoney(typed, code);
  const hasLostSign = typed.length < before.length && amount === parseTypedMoney(before, code);
  // Behind the digits stands the sign of the currency: whoever deletes it means the last digit.
  return hasLostSign ? parseTypedMoney(typed.replace(/\d(?=\D*$)/, ""), code) : amount;
}

/** The amount as it can be paid in a currency. */
export function roundMoney(amount: number, code: string | null): number {
  return parseTypedMoney(formatMoney(amount, code), code);
}
