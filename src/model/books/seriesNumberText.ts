import { formatNumberCompact } from "@/text/numbers";
import type { BookModel } from "./BookModel";

/** A book's place in its series, "#2.5"; empty for a book without one. */
export function seriesNumberText({ seriesNumber, seriesNumberDecimal }: BookModel): string {
  const number = seriesNumber + seriesNumberDecimal;
  return number >= 0 ? `#${formatNumberCompact(number)}` : "";
}
