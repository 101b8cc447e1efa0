/*
 * Shows the part of a year that needs its books: pie charts of the finished readings, their stars,
 * the figures for time, purchases and loans, and the readings by month. One hook delivers the
 * books, null until they are loaded; after that the same array is handed down, and each part
 * derives its own lists from it and keeps them until the books or the year change. A tap on a card
 * passes this array on together with the year, so the opened page has something to show at once.
 */
import { faCalendarDays } from "@fortawesome/free-regular-svg-icons";
import { useCallback, useMemo } from "react";
import type { BookEntry } from "@/model/books/BookEntry";
import type { BookReadEntry } from "@/model/stats/bookEntries";
import { buildMonthlyBookCountBars, type MonthlyItem, monthGroups } from "@/model/stats/months";
import { doneReadsIn, purchasesIn, rentalsIn } from "@/model/stats/yearEntries";
import { purchaseBars, purchaseTotals } from "@/model/stats/yearPurchases";
import { yearReadTime } from "@/model/stats/yearReadTime";
import { rentalBars } from "@/model/stats/yearRentals";
import { bookCountText } from "@/text/bookCountText";
import { formatReadTime } from "@/text/durations";
import { formatNumberGrouped } from "@/text/numbers";
import { translate } from "@/text/texts";
import { IconTapButton } from "@/ui/buttons/IconTapButton";
import { PieChartCard } from "@/ui/charts/PieChartCard";
import { pushPage } from "@/ui/navigation/navigator";
import { CardStrip } from "./CardStrip";
import { MonthList } from "./MonthList";
import { ReadBookCard, readKey } from "./ReadBookCard";
import { StarRatingStatCard } from "./StarRatingStatCard";
import { StatBarChartCard } from "./StatBarChartCard";
import { useYearOfBooks, type YearOfBooks } from "./useYearOfBooks";
import styles from "./YearBooks.module.css";
import { isLengthSection, openYearSection, type ReadSectionId, readSections } from "./yearSections";

/** What the books of a year tell, once they are read. */
export function YearBooks({ year }: { year: number }) {
  const books = useYearOfBooks(year);
  // A year without books is an empty array, which is truthy, so only the null of a load under way
  // ends here.
  if (!books) return <div className={styles.waiting} />;
  return <Content year={year} books={books} />;
}

/**
 * Hooks may not stand behind an early return, so those that need the loaded books live in this
 * component.
 */
function Content({ year, books }: YearOfBooks) {
  // This list feeds the section cards, the star card and the month groups. When it is empty, the
  // first two disappear, but the overview stays, since books may have been bought or borrowed in a
  // year in which none was finished.
  const reads = useMemo(() => doneReadsIn(books, year, { order: "byReadEndDesc" }), [books, year]);
  const months = useMemo(() => monthGroups(buildMonthlyBookCountBars(reads), reads, year), [reads, year]);
  // The function stays the same one while the year does, so a render of this component alone does
  // not hand the month list a new prop. `renderRead` needs nothing from the component and gets the
  // same effect by standing outside it.
  const renderAction = useCallback(
    (month: MonthlyItem) => <CalendarButton year={year} month={month} />,
    [year],
  );
  return (
    <>
      {reads.length > 0 && (
        <>
          <SectionCards year={year} books={books} reads={reads} />
          <h2 className={styles.heading}>{translate("stat.subtitleBooksInYear", [String(year)])}</h2>
          <StarRatingStatCard
            entries={reads}
            onTap={() => void pushPage("books_by_stars", { year, books })}
          />
        </>
      )}
      <Overview year={year} books={books} />
      <MonthList months={months} keyOf={readKey} renderEntry={renderRead} renderAction={renderAction} />
    </>
  );
}

const renderRead = (entry: BookReadEntry) => <ReadBookCard entry={entry} />;

/**
 * Months count from 1 in the ordinal but from 0 in `Date`: March, with ordinal 3, gives `new
 * Date(year, 2)`, which is the first of March.
 */
function CalendarButton({ year, month }: { year: number; month: MonthlyItem }) {
  return (
    <IconTapButton
      icon={faCalendarDays}
      label={translate("stat.yearly.openCalendar", [month.label])}
      size={18}
      onTap={() => void pushPage("book_calendar", { month: new Date(year, month.ordinal - 1) })}
    />
  );
}

function SectionCards({ year, books, reads }: YearOfBooks & { reads: readonly BookReadEntry[] }) {
  // The cards follow the order in which the keys are written in `readSections`. `Object.entries`
  // widens those keys to plain strings, hence the cast. Each look is calculated before the filter,
  // because its own result tells whether it has entries; looks that are not about length stay even
  // when they have none.
  const sections = useMemo(
    () =>
      Object.entries(readSections)
        .map(([id, calculate]) => ({ id: id as ReadSectionId, section: calculate(reads) }))
        .filter(({ id, section }) => !isLengthSection(id) || section.entries.length > 0),
    [reads],
  );
  return (
    <CardStrip>
      {sections.map(({ id, section }) => (
        <PieChartCard
          key={id}
          title={section.title}
          parts={section.chartSlices}
          onTap={() => openYearSection(id, { year, books })}
        />
      ))}
    </CardStrip>
  );
}

/** Time, money and loans of the year, each with its own page. */
function Overview({ year, books }: { year: number; books: readonly BookEntry[] }) {
  // An empty string as `value` is the signal for `StatBarChartCard` to show the empty text and
  // take no taps, so each figure below turns a zero into "". For purchases the price total goes
  // first, and the number of books stands in when that text is empty.
  const time = useMemo(() => yearReadTime(books, year), [books, year]);
  const purchases = useMemo(() => purchasesIn(books, year), [books, year]);
  const rentals = useMemo(() => rentalsIn(books, year), [books, year]);
  // Books can be bought without a price.
  const bought = purchases.length > 0 ? bookCountText(purchases.length) : "";
  const args = [String(year)];
  return (
    <CardStrip>
      <StatBarChartCard
        title={translate("stat.readTime.title")}
        value={time.totalSeconds > 0 ? formatReadTime(time.totalSeconds) : ""}
        emptyText={translate("stat.readTime.subtitleEmpty", args)}
        year={year}
        bars={time.bars}
        onTap={() => void pushPage("read_time_stat", { year, books })}
      />
      <StatBarChartCard
        title={translate("stat.purchase.title")}
        value={purchaseTotals(purchases) || bought}
        emptyText={translate("stat.purchase.subtitleEmpty", args)}
        year={year}
        bars={purchaseBars(purchases)}
        onTap={() => void pushPage("purchase_stat", { year, books })}
      />
      <StatBarChartCard
        title={translate("stat.rental.title")}
        value={rentals.length > 0 ? formatNumberGrouped(rentals.length) : ""}
        emptyText={translate("stat.rental.subtitleEmpty", args)}
        year={year}
        bars={rentalBars(rentals)}
        onTap={() => void pushPage("rental_stat", { year, books })}
      />
    </CardStrip>
  );
}
