/*
 * Shows what was borrowed in a year as monthly bars, two figures and a list by month. The rentals
 * are picked from the year's books once; the bars are made from them, and the list joins the two
 * again by month number. RentalCard then decides for each rental which end date to show.
 */
import { useMemo } from "react";
import { openBook } from "@/books/items/openBook";
import type { YearRentalEntry } from "@/model/stats/bookEntries";
import { mostReadMonth } from "@/model/stats/months";
import { rentalsIn } from "@/model/stats/yearEntries";
import { rentalBars, rentalMonth } from "@/model/stats/yearRentals";
import { useSettings } from "@/state/useSettings";
import { bookCountText } from "@/text/bookCountText";
import { translate } from "@/text/texts";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { BookCard } from "@/ui/rows/BookCard";
import { DateRangeText } from "@/ui/rows/DateRangeText";
import { StatValueBlockRow } from "@/ui/rows/StatValueBlockRow";
import { MonthList } from "./MonthList";
import { MonthlyChart } from "./MonthlyChart";
import { useGivenYearOfBooks, type YearOfBooks } from "./useYearOfBooks";
import styles from "./yearPages.module.css";

declare module "@/ui/navigation/screens" {
  interface Screens {
    rental_stat: { args: YearOfBooks };
  }
}

/** What the reader borrowed in a year. */
export default function RentalStatPage(args: ScreenArgs<"rental_stat">) {
  const { year } = args;
  const books = useGivenYearOfBooks(args);
  const rentals = useMemo(() => rentalsIn(books, year), [books, year]);
  // Besides the chart, these supply the months of the list and the busiest month, which reads as a
  // dash if there is none.
  const bars = useMemo(() => rentalBars(rentals), [rentals]);
  // Each bar collects the rentals whose rentalMonth equals its ordinal, so both must number the
  // months alike. Bars without rentals stay in here with an empty list.
  const months = useMemo(
    () =>
      bars.map((month) => ({
        month,
        entries: rentals.filter((entry) => rentalMonth(entry) === month.ordinal),
      })),
    [bars, rentals],
  );
  const isEmpty = rentals.length === 0;
  return (
    <AppScaffold
      title={translate("stat.rental.title")}
      subtitle={translate(isEmpty ? "stat.rental.subtitleEmpty" : "stat.rental.subtitle", [String(year)])}
      isWide
    >
      <MonthlyChart label={translate("stat.chart.rentals")} year={year} bars={bars} />
      <div className={styles.values}>
        <StatValueBlockRow
          values={[
            { label: translate("stat.rental.sum"), value: bookCountText(rentals.length) },
            { label: translate("stat.rental.mostRentedMonth"), value: mostReadMonth(bars)?.label ?? "-" },
          ]}
        />
      </div>
      <MonthList months={months} keyOf={keyOf} renderEntry={renderRental} />
    </AppScaffold>
  );
}

/**
 * The time of borrowing tells apart two rentals of the same book. Like the renderer below, it
 * lives outside the page so that MonthList can keep its rows.
 */
const keyOf = ({ book, rental }: YearRentalEntry) => `${book.key} ${rental.rentalAt}`;
/**
 * Wraps a component rather than building the card directly, because the card calls a hook for the
 * date format.
 */
const renderRental = (entry: YearRentalEntry) => <RentalCard entry={entry} />;

function RentalCard({ entry: { book, rental } }: { entry: YearRentalEntry }) {
  const { dateFormat } = useSettings();
  // Asked once, so the end date and the overdue notice rest on the same answer.
  const isOverdue = rental.isOverdue();
  // An overdue rental runs to the day it was due; otherwise the range ends with the day of return.
  const end = isOverdue ? rental.dueDate() : rental.returnedDay();
  return (
    <BookCard book={book} showsSeries showsCreators onTap={openBook}>
      <DateRangeText start={rental.rentalDay()} end={end} pattern={dateFormat} />
      {isOverdue && <p className={styles.overdue}>{translate("books.rentals.statusOverdue")}</p>}
    </BookCard>
  );
}
