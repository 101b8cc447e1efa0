import { afterEach, expect, test } from "vitest";
import { defaultCurrencyCode } from "./currencies";
import { setFormattingLocale } from "./formattingLocale";
import { currencyDecimalDigits, formatMoney, parseTypedMoney, roundMoney, typeMoney } from "./money";
import { numberFormatWithFallback, roundToHundredths, withPercentSign } from "./numbers";
import { parseDoubleLenient, parseIntLenient, parseWholePart } from "./typedNumbers";

afterEach(() => setFormattingLocale("en-US"));

test.each([
  ["###,###", 1234567.4, "1,234,567", "1.234.567"],
  ["###,###", 0, "0", "0"],
  ["#00.00", 5.5, "05.50", "05,50"],
  ["#00", 7, "07", "07"],
  ["#,###.#", 1234.56, "1,234.6", "1.234,6"],
  ["#,###.#", 12, "12", "12"],
])("%s writes %d as %s, in German as %s", (pattern, number, english, german) => {
  expect(numberFormatWithFallback(pattern).format(number)).toBe(english);
  setFormattingLocale("de-DE");
  expect(numberFormatWithFallback(pattern).format(number)).toBe(german);
});

test.each([
  ["en-US", "12.5%"],
  ["de-DE", "12.5\u00a0%"],
  ["tr-TR", "%12.5"],
])("the percent sign stands where %s has it", (locale, text) => {
  setFormattingLocale(locale);
  expect(withPercentSign("12.5")).toBe(text);
});

test("a locale that no device should have counts as American English; digits are the same everywhere", () => {
  setFormattingLocale("en-US@posix");
  expect(numberFormatWithFallback("#,###.#").format(1234.5)).toBe("1,234.5");
  setFormattingLocale("ar-EG");
  expect(numberFormatWithFallback("###").format(12)).toBe("12");
});

test("halves go away from zero", () => {
  expect([12.346, 0.125, -0.125, 12].map(roundToHundredths)).toEqual([12.35, 0.13, -0.13, 12]);
});

test.each([
  ["12,5", 12.5],
  [" -3. ", -3],
  ["1e3", 1000],
  ["۱۲,۵", 12.5],
  ["٣٤", 34],
  ["1,234.5", null],
  ["12٫5", 12.5],
  ["", null],
  ["abc", null],
  ["0x10", null],
  ["NaN", null],
  ["Infinity", null],
  ["1e999", null],
  [null, null],
])("the typed number %j is %j", (text, number) => {
  expect(parseDoubleLenient(text)).toBe(number);
});

test("whole numbers are read in all digits, and nothing else is", () => {
  expect(["٣٤", "۷", "12", "-4", "1.5", "x", ""].map(parseIntLenient)).toEqual([
    34,
    7,
    12,
    -4,
    null,
    null,
    null,
  ]);
  expect(["12.5", "٣٫٩", "7", "", "x"].map(parseWholePart)).toEqual([12, 3, 7, 0, 0]);
});

test("money is written as its currency asks, without one in that of the reader's country", () => {
  expect(formatMoney(1234.5, "EUR")).toBe("€1,234.50");
  expect(formatMoney(1234.5, "JPY")).toBe("¥1,235");
  expect(formatMoney(3, null)).toBe("$3.00");
  expect(formatMoney(3, "€")).toBe("3.00 €");
  setFormattingLocale("fr-BE");
  expect(formatMoney(3, "")).toBe("3,00\u00a0€");
  setFormattingLocale("en-GB");
  expect(formatMoney(3, "")).toBe("£3.00");
  setFormattingLocale("fr");
  expect(defaultCurrencyCode()).toBe("EUR");
});

test("a price is typed from its last digit on", () => {
  expect(parseTypedMoney("$1.234", "USD")).toBe(12.34);
  expect(parseTypedMoney("¥1,234", "JPY")).toBe(1234);
  expect(parseTypedMoney("-€۱.۲۳", "EUR")).toBe(-1.23);
  expect(parseTypedMoney("", "EUR")).toBe(0);
  expect(["USD", "KRW", "KWD"].map(currencyDecimalDigits)).toEqual([2, 0, 3]);
});

test("a price stays money while it is typed and deleted, and in another currency", () => {
  const type = (keys: string, code: string) =>
    [...keys].reduce((price, key) => {
      const text = price === 0 ? "" : formatMoney(price, code);
      return typeMoney(text, key === "<" ? text.slice(0, -1) : text + key, code);
    }, 0);
  for (const locale of ["en-US", "de", "ar-EG", "fa", "pl"]) {
    setFormattingLocale(locale);
    const prices = ["USD", "EUR", "JPY", "KWD"].map((code) => type("12345<6<<", code));
    expect(prices).toEqual([1.23, 1.23, 123, 0.123]);
    expect(type("1<", "EUR")).toBe(0);
  }
  expect([roundMoney(12.5, "JPY"), roundMoney(12.5, "KWD"), roundMoney(0, "EUR")]).toEqual([13, 12.5, 0]);
});
