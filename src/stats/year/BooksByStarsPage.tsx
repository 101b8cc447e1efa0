/*
 * Sorts the finished readings of a year into groups by star and shows them under a rating card and
 * four summary figures. The readings are taken from the books once; the rating card uses them
 * directly, while the groups and the summary build on the grouping by star. Readings without a
 * rating get a group of their own at the end.
 */
import { useMemo } from "react";
import { groupReadsByStar, isRated, starRatingSummary } from "@/model/stats/starRatings";
import { doneReadsIn } from "@/model/stats/yearEntries";
import { numberFormatWithFallback } from "@/text/numbers";
import { translate } from "@/text/texts";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { StatValueBlockRow } from "@/ui/rows/StatValueBlockRow";
import { ReadBookGroups } from "./ReadBookGroups";
import { StarRatingStatCard } from "./StarRatingStatCard";
import { useGivenYearOfBooks, type YearOfBooks } from "./useYearOfBooks";

/**
 * Adds this screen's arguments to the shared map; it needs no section id, as there is one way to
 * group by stars.
 */
declare module "@/ui/navigation/screens" {
  interface Screens {
    books_by_stars: { args: YearOfBooks };
  }
}

/**
 * Used for the group headings as well as the figures. A null star gives a dash, and the pattern
 * keeps one decimal, so 4 is written with a zero after the point.
 */
const starText = (star: number | null) =>
  star === null ? "-" : numberFormatWithFallback("0.0").format(star);
/**
 * Unlike the pattern for a single star, this one drops a zero decimal: a sum of 40 stays 40, and
 * 40.5 keeps its half.
 */
const sumText = (sum: number) => numberFormatWithFallback("#,###.#").format(sum);

/** The finished books of a year by their stars. */
export default function BooksByStarsPage(args: ScreenArgs<"books_by_stars">) {
  const { year } = args;
  const books = useGivenYearOfBooks(args);
  const reads = useMemo(() => doneReadsIn(books, year), [books, year]);
  const rated = useMemo(() => groupReadsByStar(reads), [reads]);
  // The unrated group is added even when it is empty, because GroupedList leaves out groups
  // without entries.
  const groups = useMemo(
    () => [
      ...rated.map(({ star, entries }) => ({
        label: translate("stat.byStarRatings.sectionTitle", [starText(star)]),
        entries,
      })),
      {
        label: translate("stat.byStarRatings.notRated"),
        entries: reads.filter((entry) => !isRated(entry)),
      },
    ],
    [rated, reads],
  );
  // Works on the groups rather than on the readings, so it has to come after the grouping.
  const { sum, highest, lowest, mostUsed } = starRatingSummary(rated);
  return (
    <AppScaffold
      title={translate("stat.byStarRatings.title")}
      subtitle={translate("stat.subtitleBooksInYear", [String(year)])}
      isWide
      gap={24}
    >
      <StarRatingStatCard entries={reads} />
      <StatValueBlockRow
        values={[
          { label: translate("stat.byStarRatings.sum"), value: sumText(sum) },
          { label: translate("stat.byStarRatings.highestStarRating"), value: starText(highest) },
          { label: translate("stat.byStarRatings.lowestStarRating"), value: starText(lowest) },
          { label: translate("stat.byStarRatings.mostUsedStarRating"), value: starText(mostUsed) },
        ]}
      />
      <ReadBookGroups groups={groups} />
    </AppScaffold>
  );
}
