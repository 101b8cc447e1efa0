import { greatestBy } from "../greatestBy";
import type { BookReadEntry } from "./bookEntries";
import { sumOf } from "./readingTallies";

/** How readings were rated. */

export interface StarRatingGroup {
  star: number;
  entries: BookReadEntry[];
}

export interface StarRatingSummary {
  sum: number;
  /** Null while nothing was rated. */
  highest: number | null;
  lowest: number | null;
  mostUsed: number | null;
}

/** From five stars down to none, in halves; also the ratings that nobody gave. */
export function groupReadsByStar(entries: readonly BookReadEntry[]): StarRatingGroup[] {
  return Array.from({ length: 11 }, (_, step) => {
    const star = 5 - step / 2;
    return { star, entries: entries.filter(({ read }) => read.star === star) };
  });
}

export function starRatingSummary(groups: readonly StarRatingGroup[]): StarRatingSummary {
  const used = groups.filter(({ entries }) => entries.length > 0);
  return {
    sum: sumOf(used, ({ star, entries }) => star * entries.length),
    highest: used[0]?.star ?? null,
    lowest: used.at(-1)?.star ?? null,
    mostUsed: greatestBy(used, ({ entries }) => entries.length)?.star ?? null,
  };
}
