/*
 * Shows one look at the books of a year, picked by the section id: a pie chart, a row of figures
 * and a list. `lookAt` turns the id and the books into the section and the list that suits it:
 * purchases in groups with count and price, lengths as one long list, everything else as groups of
 * readings. The page starts with the books it was opened with and calculates again when the hook
 * returns another array.
 */
import { type ReactNode, useMemo } from "react";
import type { BookReadEntry, YearPurchaseEntry } from "@/model/stats/bookEntries";
import type { StatSection } from "@/model/stats/sections";
import { doneReadsIn, purchasesIn } from "@/model/stats/yearEntries";
import { purchaseTotals } from "@/model/stats/yearPurchases";
import { bookCountText } from "@/text/bookCountText";
import { formatReadTime } from "@/text/durations";
import { formatProgressValue } from "@/text/progress";
import { translate } from "@/text/texts";
import { PieChartCard } from "@/ui/charts/PieChartCard";
import { LongList } from "@/ui/layout/LongList";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { StatValueBlockRow } from "@/ui/rows/StatValueBlockRow";
import { GroupedList } from "./GroupedList";
import { purchaseKey, renderPurchase } from "./PurchaseBookCard";
import { ReadBookCard, readKey } from "./ReadBookCard";
import { ReadBookGroups } from "./ReadBookGroups";
import { useGivenYearOfBooks, type YearOfBooks } from "./useYearOfBooks";
import styles from "./yearPages.module.css";
import {
  isLengthSection,
  isPurchaseSection,
  purchaseSections,
  readSections,
  type YearSectionId,
} from "./yearSections";

/**
 * Merges this page's arguments into the shared map of screens, which is what types `ScreenArgs`
 * for it below.
 */
declare module "@/ui/navigation/screens" {
  interface Screens {
    year_section: { args: YearOfBooks & { section: YearSectionId } };
  }
}

/** The books of a year by their length, the longest first, or under what they have in common. */
export default function YearSectionPage(args: ScreenArgs<"year_section">) {
  const { year, section: id } = args;
  const books = useGivenYearOfBooks(args);
  const { section, list } = useMemo(() => lookAt(id, { year, books }), [id, year, books]);
  return (
    <AppScaffold
      title={section.title}
      subtitle={translate("stat.subtitleBooksInYear", [String(year)])}
      isWide
      gap={24}
    >
      <PieChartCard title={section.listLabel} parts={section.chartSlices} />
      <StatValueBlockRow values={section.valueRows} />
      {list}
    </AppScaffold>
  );
}

function lookAt(
  id: YearSectionId,
  { year, books }: YearOfBooks,
): { section: StatSection<unknown>; list: ReactNode } {
  // This test has to come first: it narrows the id, so that afterwards what remains is known to be
  // a key of `readSections`.
  if (isPurchaseSection(id)) {
    const section = purchaseSections[id](purchasesIn(books, year));
    const look = { keyOf: purchaseKey, sumUp: countAndPrice, renderEntry: renderPurchase };
    return { section, list: <GroupedList groups={section.groups} {...look} /> };
  }
  const section = readSections[id](doneReadsIn(books, year));
  if (!isLengthSection(id)) return { section, list: <ReadBookGroups groups={section.groups} /> };
  // The key is worked out once here and travels with the entry, as the list is given rows and not
  // bare entries.
  const rows = section.entries.map((entry) => ({ key: readKey(entry), entry }));
  const renderItem = ({ entry }: { entry: BookReadEntry }) => (
    <ReadBookCard entry={entry}>
      <p className={styles.figure}>{lengthText(entry, id)}</p>
    </ReadBookCard>
  );
  return { section, list: <LongList entries={rows} renderItem={renderItem} estimatedHeight={168} /> };
}

/**
 * An empty price total is filtered out before joining; otherwise purchases without a price would
 * end in a dangling separator.
 */
function countAndPrice(entries: readonly YearPurchaseEntry[]): string {
  return [bookCountText(entries.length), purchaseTotals(entries)].filter(Boolean).join(" · ");
}

/**
 * For `by_time` the length stands in `totalPage` and goes to the same formatter that gets seconds
 * in `YearBooks`. The other looks use `realTotalPage`, rounded to a whole number, so 211.6 becomes
 * 212. The caller has already sorted out ids that are not about length, so whatever is not
 * `by_episodes` at the second test is `by_pages`.
 */
function lengthText({ read }: BookReadEntry, id: YearSectionId): string {
  if (id === "by_time") return formatReadTime(read.totalPage);
  const unit = id === "by_episodes" ? "EPISODE" : "PAGE";
  return formatProgressValue(unit, Math.round(read.realTotalPage), false, { plural: true });
}
