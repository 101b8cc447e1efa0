/*
 * Shows the finished readings of a year in the groups that one section calculator makes of them.
 * The section id in the arguments chooses the calculator, whose single result supplies the title,
 * the chart, the figures and the groups. ReadBookGroups then lays the groups out as a grid.
 */
import { useMemo } from "react";
import { doneReadsIn } from "@/model/stats/yearEntries";
import { bookCountText } from "@/text/bookCountText";
import { translate } from "@/text/texts";
import { PieChartCard } from "@/ui/charts/PieChartCard";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { StatValueBlockRow } from "@/ui/rows/StatValueBlockRow";
import { ReadBookGroups } from "./ReadBookGroups";
import { useGivenYearOfBooks, type YearOfBooks } from "./useYearOfBooks";
import { type YearSectionId, yearSections } from "./yearSections";

/**
 * The section travels with the year and its books, so one page can serve several ways of grouping.
 */
declare module "@/ui/navigation/screens" {
  interface Screens {
    books_with_sections: { args: YearOfBooks & { section: YearSectionId } };
  }
}

/** The finished books of a year under what they have in common: author, publisher or kind. */
export default function BooksWithSectionsPage(args: ScreenArgs<"books_with_sections">) {
  const { year, section: id } = args;
  const books = useGivenYearOfBooks(args);
  // Calculated again when the section, the books or the year changes, not on every render.
  const section = useMemo(() => yearSections[id](doneReadsIn(books, year)), [id, books, year]);
  // Memoised so that GroupedList, which builds its rows from this array, does not rebuild them on
  // each render.
  const groups = useMemo(
    () => section.groups.map((group) => ({ ...group, value: bookCountText(group.entries.length) })),
    [section],
  );
  return (
    <AppScaffold
      title={section.title}
      subtitle={translate("stat.subtitleBooksInYear", [String(year)])}
      isWide
      gap={24}
    >
      <PieChartCard title={section.listLabel} parts={section.chartSlices} />
      <StatValueBlockRow values={section.valueRows} />
      <ReadBookGroups groups={groups} />
    </AppScaffold>
  );
}
