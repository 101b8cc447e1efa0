/*
 * Turns the finished readings of a year into a chart, a row of figures and a long list of cards.
 * The section id from the screen arguments picks a calculator in yearSections, and its result
 * feeds all three. The same id later decides in lengthText whether a card shows a time, episodes
 * or pages.
 */
import { useCallback, useMemo } from "react";
import type { BookReadEntry } from "@/model/stats/bookEntries";
import { doneReadsIn } from "@/model/stats/yearEntries";
import { formatReadTime } from "@/text/durations";
import { formatProgressValue } from "@/text/progress";
import { translate } from "@/text/texts";
import { PieChartCard } from "@/ui/charts/PieChartCard";
import { LongList } from "@/ui/layout/LongList";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { StatValueBlockRow } from "@/ui/rows/StatValueBlockRow";
import { ReadBookCard } from "./ReadBookCard";
import { useGivenYearOfBooks, type YearOfBooks } from "./useYearOfBooks";
import styles from "./yearPages.module.css";
import { type YearSectionId, yearSections } from "./yearSections";

/**
 * Merging into Screens is what lets ScreenArgs know this screen's arguments: the year of books
 * plus the section to show.
 */
declare module "@/ui/navigation/screens" {
  interface Screens {
    books_by_pages: { args: YearOfBooks & { section: YearSectionId } };
  }
}

/** The finished books of a year by their length, the longest first. */
export default function BooksByPagesPage(args: ScreenArgs<"books_by_pages">) {
  const { year, section: id } = args;
  const books = useGivenYearOfBooks(args);
  // The order of the list is the order of section.entries; nothing is sorted on this page.
  const section = useMemo(() => yearSections[id](doneReadsIn(books, year)), [id, books, year]);
  // A book finished twice in the year gives two rows, so the key needs the reading's number too:
  // book 12 gives "12 1" and "12 2".
  const rows = useMemo(
    () => section.entries.map((entry) => ({ key: `${entry.book.key} ${entry.read.nth}`, entry })),
    [section],
  );
  // Depends on id because lengthText words the same reading differently from section to section.
  const renderItem = useCallback(
    ({ entry }: { entry: BookReadEntry }) => (
      <ReadBookCard entry={entry}>
        <p className={styles.figure}>{lengthText(entry, id)}</p>
      </ReadBookCard>
    ),
    [id],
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
      <LongList entries={rows} renderItem={renderItem} estimatedHeight={168} />
    </AppScaffold>
  );
}

function lengthText({ read }: BookReadEntry, section: YearSectionId): string {
  // Here totalPage goes to the time formatter as it is, while the other sections below use
  // realTotalPage, rounded.
  if (section === "by_time") return formatReadTime(read.totalPage);
  // Every section other than by_episodes falls back to pages, so 312.4 is passed on as 312 with
  // the unit PAGE.
  const unit = section === "by_episodes" ? "EPISODE" : "PAGE";
  return formatProgressValue(unit, Math.round(read.realTotalPage), false, { plural: true });
}
