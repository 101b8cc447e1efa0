import { formatNumberGrouped } from "@/text/numbers";
import { formatProgressValue } from "@/text/progress";
import type { ReadingProgressDisplayMethod } from "../settings/settingsOptions";
import type { BookModel } from "./BookModel";
import type { PageType } from "./PageType";

/** How far a book's latest reading has come. */

/** One number as a percentage of another; 0 when there is nothing to compare with. */
export function formatPercent(part: number, whole: number): number {
  return whole > 0 ? (part / whole) * 100 : 0;
}

/** The position as the reader sees it: a percentage, or the place in the book. */
export function progressValue(book: BookModel): number {
  const read = book.latestRead();
  if (!read) return 0;
  return read.pageType === "PERCENT" ? formatPercent(read.page, read.totalPage) : read.page;
}

/** The share that is read, from 0 to 1, for progress bars. */
export function progressShare(book: BookModel): number {
  const read = book.latestRead();
  return read ? formatPercent(read.page, read.totalPage) / 100 : 0;
}

/** Whether there is a length to hold the position against: else a progress bar would say that nothing is read. */
export function isLengthKnown(book: BookModel): boolean {
  return (book.latestRead() ?? book).totalPage > 0;
}

/** What follows the position on screen: the total, or the percentage; nothing while the length is not known. */
export function progressText(
  book: BookModel,
  withDecimals: boolean,
  method: ReadingProgressDisplayMethod,
): string {
  const read = book.latestRead();
  if (!read || !isLengthKnown(book)) return "";
  return formatProgressWithTotal(read.pageType, withDecimals, method, read.page, read.totalPage);
}

export function formatProgressWithTotal(
  pageType: PageType,
  withDecimals: boolean,
  method: ReadingProgressDisplayMethod,
  position: number,
  total: number,
): string {
  if (pageType !== "PAGE" && pageType !== "EPISODE" && pageType !== "TIME") return "";
  if (method !== "withTotalPage") {
    return ` (${formatProgressValue("PERCENT", formatPercent(position, total), withDecimals)})`;
  }
  const whole = Math.trunc(total);
  return ` / ${pageType === "TIME" ? formatProgressValue("TIME", whole, false) : formatNumberGrouped(whole)}`;
}
