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

/** From five stars down to half a star; also the ratings that nobody gave. */
export function groupReadsByStar(entries: readonly BookReadEntry[]): StarRatingGroup[] {
  return Array.from({ length: 10 }, (_, step) => {
    const star = 5 - step / 2;
    return { star, entries: entries.filter(({ read }) => read.star === star) };
  });
}

/** Without any star a reading isn't rated. */
export const isRated = ({ read }: BookReadEntry) => read.star > 0;

/** Of what was rated; 0 while nothing was. */
export function averageStar(entries: readonly BookReadEntry[]): number {
  const rated = entries.filter(isRated);
  return rated.length > 0 ? sumOf(rated, ({ read }) => read.star) / rated.length : 0;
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
