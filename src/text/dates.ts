import { formattingLocale, keptForLocale } from "./formattingLocale";
import { zeroPad } from "./numbers";

/** The date patterns that a reader can choose from, each with its form without the year. */
const WITHOUT_YEAR = {
  yMd: "Md",
  yMMMd: "MMMd",
  "M/d/y": "M/d",
  "M-d-y": "M-d",
  "M.d.y": "M.d",
  "d/M/y": "d/M",
  "d-M-y": "d-M",
  "d.M.y": "d.M",
  "y/M/d": "M/d",
  "y-M-d": "M-d",
  "y.M.d": "M.d",
};

export type DatePattern = keyof typeof WITHOUT_YEAR;
export const datePatterns = Object.keys(WITHOUT_YEAR) as DatePattern[];

/** The pattern without its year; null for a text that is none of the patterns. */
export function dateFormatWithoutYear(pattern: string): string | null {
  return Object.hasOwn(WITHOUT_YEAR, pattern) ? WITHOUT_YEAR[pattern as DatePattern] : null;
}

/** The pattern of a time of day: with 24 hours, or as the reader's country writes it. */
export function timePattern(has24Hours: boolean): "Hm" | "jm" {
  return has24Hours ? "Hm" : "jm";
}

const numeric = "numeric";
const short = "short";

/** Patterns that only name the fields; their order and signs are the locale's. */
const FIELDS: Record<string, Intl.DateTimeFormatOptions> = {
  y: { year: numeric },
  yM: { year: numeric, month: numeric },
  yMd: { year: numeric, month: numeric, day: numeric },
  yMMMd: { year: numeric, month: short, day: numeric },
  Md: { month: numeric, day: numeric },
  MMMd: { month: short, day: numeric },
  MMM: { month: short },
  MMMM: { month: "long" },
  yMMMM: { year: numeric, month: "long" },
  E: { weekday: short },
  Hm: { hour: "2-digit", minute: "2-digit", hourCycle: "h23" },
  jm: { hour: numeric, minute: "2-digit" },
};

type DateFormatter = (date: Date) => string;

/** A pattern that says where each number goes, such as "d.M.y" or "yyyyMMdd_HHmmss". */
function formatByPosition(date: Date, pattern: string): string {
  const numbers: Record<string, number> = {
    y: date.getFullYear(),
    M: date.getMonth() + 1,
    d: date.getDate(),
    H: date.getHours(),
    m: date.getMinutes(),
    s: date.getSeconds(),
  };
  return pattern.replaceAll(/y+|M+|d+|H+|m+|s+/g, (field) => zeroPad(numbers[field[0]!]!, field.length));
}

function formatterOf(pattern: string): DateFormatter {
  if (!Object.hasOwn(FIELDS, pattern)) return (date) => formatByPosition(date, pattern);
  const format = new Intl.DateTimeFormat(formattingLocale(), FIELDS[pattern]);
  return (date) => format.format(date);
}

/** Writes dates by a pattern in the reader's locale. Patterns can be joined by a blank: "yMd Hm". */
export const localizedDateFormat = keptForLocale((pattern): DateFormatter => {
  const formatters = pattern.split(" ").map(formatterOf);
  return (date) => formatters.map((format) => format(date)).join(" ");
});

/** A date in the reader's chosen pattern. A stored time below 1 is not set, and has the placeholder. */
export function formatUserDate(date: Date | number | null, pattern: string, placeholder = "?"): string {
  if (date === null || (typeof date === "number" && date < 1)) return placeholder;
  return localizedDateFormat(pattern)(new Date(date));
}

/** From one date to another, in the reader's chosen pattern: "5/1/2026 ~ ?". */
export function formatDateRange(
  start: Date | number | null,
  end: Date | number | null,
  pattern: string,
): string {
  return `${formatUserDate(start, pattern)} ~ ${formatUserDate(end, pattern)}`;
}

/** The name of the device's time zone, such as "Europe/Berlin". */
export function timeZoneName(): string {
  return Intl.DateTimeFormat().resolvedOptions().timeZone;
}
