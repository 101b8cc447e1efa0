import { currentDayStartHour } from "@/model/stats/readingDays";
import { logDebug } from "@/platform/log";
import { parseIntLenient } from "@/text/typedNumbers";
import type { ImportTable } from "./ImportTable";

/** How a file can write its dates, each with its pattern. */
export const importDatePatterns = {
  slash_yyyyMMdd: "yyyy/MM/dd",
  slash_MMddyyyy: "MM/dd/yyyy",
  slash_ddMMyyyy: "dd/MM/yyyy",
  dash_yyyyMMdd: "yyyy-MM-dd",
  dash_MMddyyyy: "MM-dd-yyyy",
  dash_ddMMyyyy: "dd-MM-yyyy",
  dot_yyyyMMdd: "yyyy.MM.dd",
  dot_MMddyyyy: "MM.dd.yyyy",
  dot_ddMMyyyy: "dd.MM.yyyy",
  yyyyMMdd: "yyyyMMdd",
  MMddyyyy: "MMddyyyy",
  ddMMyyyy: "ddMMyyyy",
} as const;

export type ImportDateFormat = keyof typeof importDatePatterns;
export const importDateFormats = Object.keys(importDatePatterns) as ImportDateFormat[];

/** Each format as an expression that finds the year, the month and the day. */
const DATES = Object.fromEntries(
  Object.entries(importDatePatterns).map(([format, pattern]) => {
    const isCompact = pattern.length === "yyyyMMdd".length;
    const parts = pattern
      .replaceAll(".", "\\.")
      .replace(/y+|M+|d+/g, (part) => `(?<${part[0]}>\\d${isCompact ? `{${part.length}}` : "+"})`);
    return [format, new RegExp(`^${parts}(?!\\d)`)];
  }),
) as Record<ImportDateFormat, RegExp>;

/** The beginning of the reading day in a cell; a time of day behind it is left out. */
export function parseImportDate(format: ImportDateFormat, cell: string): Date | null {
  if (/^\d{5}(\.\d+)?$/.test(cell)) return dateOfSpreadsheet(Number.parseInt(cell, 10));
  const parts = splitDateParts(format, cell);
  const [year, month, day] = [expandTwoDigitYear(parts?.y ?? ""), parts?.M, parts?.d];
  if (year === null || !month || !day) return null;
  const date = new Date(2000, 0, 1, currentDayStartHour());
  date.setFullYear(year, Number(month) - 1, Number(day));
  return Number.isNaN(date.getTime()) ? null : date;
}

/** Spreadsheets turn a date that is typed into them into the number of its day, of which 1 January 2000 is 36526. */
function dateOfSpreadsheet(day: number): Date {
  return new Date(2000, 0, 1 + day - 36_526, currentDayStartHour());
}

/** The format that fits most of the file's dates; of equals the last one. Null when none fits any. */
export function detectImportDateFormat(table: ImportTable): ImportDateFormat | null {
  const columns = [table.columnIndexOf("start"), table.columnIndexOf("end")];
  const dates = columns
    .flatMap((column) => table.rows.map((row) => row[column]?.trim() ?? ""))
    .filter(Boolean);
  const counts = importDateFormats.map((format) => dates.filter((date) => isDateOf(format, date)).length);
  const most = Math.max(...counts);
  if (most === 0) return null;
  logDebug(
    () => `formatCounts: ${importDateFormats.map((format, i) => `${format}: ${counts[i]}`).join(", ")}`,
  );
  return importDateFormats[counts.lastIndexOf(most)]!;
}

/** Whether a calendar has the date that the format reads there. */
function isDateOf(format: ImportDateFormat, cell: string): boolean {
  const parts = splitDateParts(format, cell);
  const date = parts && parseImportDate(format, cell);
  return date !== null && date.getMonth() + 1 === Number(parts!.M) && date.getDate() === Number(parts!.d);
}

function splitDateParts(format: ImportDateFormat, cell: string): Record<string, string> | null {
  return DATES[format].exec(cell.trim())?.groups ?? null;
}

/** Two digits mean this century up to the present year, else the last one. */
function expandTwoDigitYear(text: string): number | null {
  const year = parseIntLenient(text);
  if (year === null || text.length !== 2) return year;
  return year > new Date().getFullYear() % 100 ? 1900 + year : 2000 + year;
}
