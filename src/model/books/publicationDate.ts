import { zeroPad } from "@/text/numbers";
import { parseIntLenient } from "@/text/typedNumbers";

/** When a book was published, as far as it is known: 0 stands for a part that is not given. */
export interface PublicationDate {
  year: number;
  month: number;
  day: number;
}

/** Reads "yyyy", "yyyy/MM" or "yyyy/MM/dd". */
export function parsePublicationDate(text: string): PublicationDate {
  const [year = 0, month = 0, day = 0] = text.split("/").map((part) => parseIntLenient(part) ?? 0);
  return { year, month, day };
}

/** The text form that books store; it ends before the first part that is not given. */
export function formatYmdSlash({ year, month, day }: PublicationDate): string {
  if (year < 1) return "";
  const parts = [zeroPad(year, 4)];
  if (month >= 1) parts.push(zeroPad(month, 2));
  if (month >= 1 && day >= 1) parts.push(zeroPad(day, 2));
  return parts.join("/");
}

/** Local midnight of the date; a part that is not given counts as the first. */
export function publicationDateToDate({ year, month, day }: PublicationDate): Date {
  const date = new Date(2000, 0, 1);
  date.setFullYear(year, Math.max(1, month) - 1, Math.max(1, day));
  return date;
}
