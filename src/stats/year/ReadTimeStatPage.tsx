/*
 * Shows the reading time of a year as monthly bars, a total with three averages, the longest and
 * shortest read books, and a list of books with their times. yearReadTime works out all the
 * figures in one pass over to this page, which adds only wording and layout. Times stay in seconds
 * until formatReadTime turns them into text.
 */
import { useCallback, useMemo } from "react";
import { openBook } from "@/books/items/openBook";
import { type BookReadTimeEntry, yearReadTime } from "@/model/stats/yearReadTime";
import { useSettings } from "@/state/useSettings";
import { formatReadTime } from "@/text/durations";
import { translate } from "@/text/texts";
import { LongList } from "@/ui/layout/LongList";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { BookCard } from "@/ui/rows/BookCard";
import { DateRangeText } from "@/ui/rows/DateRangeText";
import { StatValueBlockRow } from "@/ui/rows/StatValueBlockRow";
import { BookValueCard } from "./BookValueCard";
import { MonthlyChart } from "./MonthlyChart";
import { useGivenYearOfBooks, type YearOfBooks } from "./useYearOfBooks";
import styles from "./yearPages.module.css";

declare module "@/ui/navigation/screens" {
  interface Screens {
    read_time_stat: { args: YearOfBooks };
  }
}

/** How long the reader read in a year, as far as the timer knows. */
export default function ReadTimeStatPage(args: ScreenArgs<"read_time_stat">) {
  const { year } = args;
  const { dateFormat } = useSettings();
  const books = useGivenYearOfBooks(args);
  // The chart, the figures and the rows all read from this one result, so they cannot disagree
  // about which books count.
  const time = useMemo(() => yearReadTime(books, year), [books, year]);
  // The book's key is enough here, because an entry stands for a book with its time added up, not
  // for a single reading. It must therefore occur once in time.books.
  const rows = useMemo(() => time.books.map((entry) => ({ key: entry.book.key, entry })), [time]);
  // The date pattern comes from the settings, so a change there has to produce a new renderer for
  // the rows.
  const renderItem = useCallback(
    ({ entry }: { entry: BookReadTimeEntry }) => (
      <BookCard book={entry.book} showsSeries showsCreators onTap={openBook}>
        <p className={styles.figure}>{formatReadTime(entry.seconds)}</p>
        <DateRangeText start={entry.firstStart} end={entry.lastEnd} pattern={dateFormat} />
      </BookCard>
    ),
    [dateFormat],
  );
  const isEmpty = time.books.length === 0;
  // Builds one figure from the end of its text key and its seconds: "sum" is labelled with
  // stat.readTime.sum. The union type limits it to the four texts used below.
  const row = (text: "sum" | "avgByMonth" | "avgByDay" | "avgByBook", seconds: number) => ({
    label: translate(`stat.readTime.${text}`),
    value: formatReadTime(seconds),
  });
  // The two book cards appear from two books on, as with one they would repeat the list. That
  // condition is also what the non-null assertions on longest and shortest lean on. The check by
  // identity drops the second card if both are the same entry.
  return (
    <AppScaffold
      title={translate("stat.readTime.title")}
      subtitle={translate(isEmpty ? "stat.readTime.subtitleEmpty" : "stat.readTime.subtitle", [String(year)])}
      isWide
    >
      <MonthlyChart label={translate("stat.chart.time")} year={year} bars={time.bars} />
      <div className={styles.values}>
        <StatValueBlockRow
          values={[
            row("sum", time.totalSeconds),
            row("avgByMonth", time.averageByMonth),
            row("avgByDay", time.averageByDay),
            row("avgByBook", time.averagePerBook),
          ]}
        />
      </div>
      {time.books.length > 1 && (
        <>
          <BookValueCard
            book={time.longest!.book}
            label={translate("stat.readTime.longestReadBook")}
            value={formatReadTime(time.longest!.seconds)}
          />
          {time.shortest !== time.longest && (
            <BookValueCard
              book={time.shortest!.book}
              label={translate("stat.readTime.shortestReadBook")}
              value={formatReadTime(time.shortest!.seconds)}
            />
          )}
        </>
      )}
      <LongList entries={rows} renderItem={renderItem} estimatedHeight={152} />
    </AppScaffold>
  );
}
