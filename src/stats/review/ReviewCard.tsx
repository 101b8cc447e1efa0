import type { ReactNode } from "react";
import type { BookEntry } from "@/model/books/BookEntry";
import { bookTypeLabel } from "@/model/books/BookType";
import type { ChartSlice } from "@/model/stats/chartSlices";
import type { YearlyStatKind, YearlyStatRow, YearlyStatRowOf } from "@/model/stats/yearReview";
import { useSettings } from "@/state/useSettings";
import { bookCountText } from "@/text/bookCountText";
import { localizedDateFormat } from "@/text/dates";
import { formatReadTime } from "@/text/durations";
import { formatPageValue } from "@/text/progress";
import { translate, translateCount } from "@/text/texts";
import { BarChart } from "@/ui/charts/BarChart";
import { PieChartCard } from "@/ui/charts/PieChartCard";
import { RollingNumberText } from "@/ui/motion/RollingNumberText";
import { ShuffleRevealText } from "@/ui/motion/ShuffleRevealText";
import { CornerTrianglePainter } from "@/ui/patterns/CornerTrianglePainter";
import { PatternPainter } from "@/ui/patterns/PatternPainter";
import { CoverImageView } from "@/ui/pictures/CoverImageView";
import { HighlightedText } from "@/ui/words/HighlightedText";
import { StreakFire } from "../streak/StreakFire";
import { DotCalendar } from "./DotCalendar";
import styles from "./ReviewCard.module.css";
import { reviewLooks } from "./reviewLooks";
import { seedOfRow } from "./seedOfRow";

/** What lies behind a card: the same figures always give the same picture. */
export function ReviewPattern({ row }: { row: YearlyStatRow }) {
  const { triangles } = reviewLooks[row.kind];
  return (
    <>
      <PatternPainter {...seedOfRow(row)} />
      {triangles.map(([position, leg, opacity]) => (
        <CornerTrianglePainter key={position} position={position} leg={leg} opacity={opacity} />
      ))}
    </>
  );
}

/** One figure of the year. Its words and pictures come in anew each time it is made. */
export function ReviewCard({ row }: { row: YearlyStatRow }) {
  const render = contents[row.kind] as (row: YearlyStatRow) => ReactNode;
  return (
    <div className={styles.card} data-place={reviewLooks[row.kind].place}>
      {render(row)}
    </div>
  );
}

const contents: { [Kind in YearlyStatKind]: (row: YearlyStatRowOf<Kind>) => ReactNode } = {
  title: ({ year }) => (
    <Words>
      <RollingNumberText className={styles.big} value={year} />
      <Soft delay={600}>
        <Big text={translate("rewind.title")} />
      </Soft>
    </Words>
  ),
  book_count: ({ count, goal, year }) => (
    <Words>
      <Count value={count} />
      <Label>{translateCount("rewind.bookCount.desc", count)}</Label>
      {goal > 0 && <Comparison difference={count - goal} isOver={year < new Date().getFullYear()} />}
    </Words>
  ),
  total_page: ({ pages }) => (
    <Words>
      <Count value={Math.trunc(pages)} />
      <Label>{translateCount("rewind.totalPage", Math.trunc(pages))}</Label>
    </Words>
  ),
  book_with_max_pages: ({ book }) => (
    <>
      <Words>
        <Big text={book.value.title} />
        <Label>{translate("rewind.bookWithMaxPages")}</Label>
        <Value>{formatPageValue(Math.round(book.value.realTotalPage), { plural: true })}</Value>
      </Words>
      <Cover book={book} />
    </>
  ),
  total_time: ({ seconds }) => (
    <Words>
      <Label>{translate("rewind.totalTime")}</Label>
      <Big text={formatReadTime(seconds)} />
    </Words>
  ),
  book_with_max_time: ({ book, seconds }) => (
    <>
      <Words>
        <Big text={book.value.title} />
        <Label>{translate("rewind.bookWithMaxTime")}</Label>
        <Value>{formatReadTime(seconds)}</Value>
      </Words>
      <Cover book={book} />
    </>
  ),
  total_audio_book_time: ({ seconds }) => (
    <Words>
      <Big text={formatReadTime(seconds)} />
      <Label>{translate("rewind.totalAudioBookTime")}</Label>
    </Words>
  ),
  audio_book_with_max_time: ({ book, seconds }) => (
    <>
      <Cover book={book} />
      <Words>
        <Value>{formatReadTime(seconds)}</Value>
        <Big text={book.value.title} />
        <Label>{translate("rewind.audioBookWithMaxTime")}</Label>
      </Words>
    </>
  ),
  month_with_most_books: ({ month, bars }) => (
    <>
      <Words>
        <Big text={localizedDateFormat("MMMM")(new Date(2000, month.ordinal - 1))} />
        <Label>{translate("rewind.monthWithMostBooks", [month.valueText])}</Label>
      </Words>
      <Picture className={styles.bars}>
        <BarChart
          label={translate("stat.chart.books")}
          items={[...bars]}
          highlightIndex={month.ordinal - 1}
          height={220}
          colors={BARS}
        />
      </Picture>
    </>
  ),
  most_read_book_type: ({ value, slices }) => (
    <>
      <Words>
        <Big text={bookTypeLabel(value)} />
        <Label>{translate("rewind.mostReadBookType")}</Label>
      </Words>
      <Chart slices={slices} />
    </>
  ),
  most_read_author: ({ value, slices }) => (
    <>
      <Words>
        <Big text={value} />
        <Label>{translate("rewind.mostReadAuthor")}</Label>
      </Words>
      <Chart slices={slices} />
    </>
  ),
  most_read_publisher: ({ value, slices }) => (
    <>
      <Chart slices={slices} />
      <Words>
        <Label>{translate("rewind.mostReadPublisher")}</Label>
        <Big text={value} />
      </Words>
    </>
  ),
  total_purchase_price: ({ price }) => (
    <Words>
      <Big text={price} />
      <Label>{translate("rewind.totalPurchasePrice")}</Label>
    </Words>
  ),
  book_with_max_price: ({ book, price }) => (
    <>
      <Cover book={book} />
      <Words>
        <Value>{price}</Value>
        <Big text={book.value.title} />
        <Label>{translate("rewind.bookWithMaxPrice")}</Label>
      </Words>
    </>
  ),
  rental_count: ({ count, lender }) => (
    <Words>
      <Count value={count} />
      <Label>{translateCount("rewind.rentalCount.desc", count)}</Label>
      <Value>
        <Marked text={translate("rewind.rentalCount.mostRentedFrom", [lender])} word={lender} />
      </Value>
    </Words>
  ),
  book_with_max_speed: ({ book, speed }) => (
    <>
      <Words>
        <Value>
          <Speed speed={speed} />
        </Value>
        <Big text={book.value.title} />
        <Label>{translate("rewind.bookWithMaxSpeed")}</Label>
      </Words>
      <Cover book={book} />
    </>
  ),
  book_with_min_speed: ({ book, speed }) => (
    <>
      <Cover book={book} />
      <Words>
        <Value>
          <Speed speed={speed} />
        </Value>
        <Big text={book.value.title} />
        <Label>{translate("rewind.bookWithMinSpeed")}</Label>
      </Words>
    </>
  ),
  best_streak: ({ count, type, firstDay, lastDay }) => (
    <>
      <StreakFire />
      <Words>
        <Big text={translateCount(type === "weekly" ? "time.weeks" : "time.days", count)} />
        <Label>{translate("rewind.bestStreak")}</Label>
        <Value>{firstDay === lastDay ? firstDay : `${firstDay} - ${lastDay}`}</Value>
      </Words>
    </>
  ),
  total_read_days: ({ year, days }) => (
    <>
      <Words>
        <Count value={days.size} />
        <Label>{translateCount("rewind.totalReadDays", days.size)}</Label>
      </Words>
      <Picture>
        <DotCalendar year={year} days={days} />
      </Picture>
    </>
  ),
};

/** On any pattern. */
const BARS = {
  floor: "rgb(255 255 255 / 25%)",
  track: "rgb(255 255 255 / 20%)",
  bar: "rgb(255 255 255 / 55%)",
  highlight: "white",
};

function Count({ value }: { value: number }) {
  return <RollingNumberText className={styles.big} value={value} hasSeparators />;
}

function Big({ text }: { text: string }) {
  return <ShuffleRevealText className={styles.big} text={text} />;
}

/** Comes in after the large words. */
function Soft({
  delay,
  children,
  className = "",
}: {
  delay: number;
  children: ReactNode;
  className?: string;
}) {
  return (
    <div className={`${styles.entering} ${className}`} style={{ animationDelay: `${delay}ms` }}>
      {children}
    </div>
  );
}

function Label({ children }: { children: ReactNode }) {
  return (
    <Soft delay={300} className={styles.label}>
      {children}
    </Soft>
  );
}

function Value({ children }: { children: ReactNode }) {
  return (
    <Soft delay={500} className={styles.value}>
      {children}
    </Soft>
  );
}

function Words({ children }: { children: ReactNode }) {
  return <div className={styles.words}>{children}</div>;
}

function Picture({ children, className = "" }: { children: ReactNode; className?: string }) {
  return (
    <Soft delay={500} className={`${styles.picture} ${className}`}>
      {children}
    </Soft>
  );
}

function Cover({ book: { value } }: { book: BookEntry }) {
  return (
    <Picture className={styles.cover}>
      <CoverImageView path={value.image} title={value.title} width="100%" height="100%" radius={8} />
    </Picture>
  );
}

function Chart({ slices }: { slices: ChartSlice[] }) {
  return (
    <Picture className={styles.chart}>
      {/* Larger letters would go below the pie, where there may be no room. */}
      <PieChartCard parts={slices} legendStyle={{ fontSize: "min(var(--size-small), 14px)" }} />
    </Picture>
  );
}

function Marked({ text, word }: { text: string; word: string }) {
  return <HighlightedText text={text} words={[word]} highlightStyle={{ color: "white", fontWeight: 700 }} />;
}

function Comparison({ difference, isOver }: { difference: number; isOver: boolean }) {
  if (difference === 0) return <Value>{translate("rewind.bookCount.comparedWithGoal.equal")}</Value>;
  const books = bookCountText(Math.abs(difference));
  const key = difference > 0 ? "more" : isOver ? "missed" : "less";
  return (
    <Value>
      <Marked text={translate(`rewind.bookCount.comparedWithGoal.${key}`, [books])} word={books} />
    </Value>
  );
}

/** In pages, whatever a book is counted in: the fastest and the slowest are compared. */
function Speed({ speed }: { speed: number }) {
  const { readingSpeedFormat } = useSettings();
  const pages = speed * (readingSpeedFormat === "pagesPerHour" ? 60 : 1);
  return translate(`rewind.speedFormat.${readingSpeedFormat}`, [formatPageValue(pages, { plural: true })]);
}
