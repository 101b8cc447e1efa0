/*
 * Draws a book of a calendar day with its cover, title, rating, dates and a label made from its
 * reading. It stands in the list from which the reader picks when a day has several books, and
 * takes its date format and the choice of badges from the settings.
 */
import { ReadDoneCountLabel } from "@/books/items/ReadDoneCountLabel";
import { isEnded } from "@/model/books/ReadStatus";
import { endedOnDay } from "@/model/stats/bookCalendar";
import type { BookReadEntry } from "@/model/stats/bookEntries";
import { readingDayStart } from "@/model/stats/readingDays";
import { useSettings } from "@/state/useSettings";
import { RoundIconBadge } from "@/ui/badges/RoundIconBadge";
import { StarRatingView } from "@/ui/charts/StarRatingView";
import { readStatusIcon } from "@/ui/icons/readStatusIcon";
import { BookCoverImage } from "@/ui/pictures/BookCoverImage";
import { DateRangeText } from "@/ui/rows/DateRangeText";
import styles from "./DayBookRow.module.css";

/** One of the books of a day, with the reading that put it there. */
export function DayBookRow({ entry: { book, read }, day }: { entry: BookReadEntry; day: Date }) {
  const { calendarShowStatusBadge, dateFormat } = useSettings();
  // A time of 0 means that there is no date, and becomes null. Other times are set to the start of
  // their reading day, which need not be the calendar date they fall on.
  const dayOf = (time: number) => (time > 0 ? readingDayStart(time) : null);
  // The badge is tied to the day on which the reading ended, while the stars show on any day once
  // the reading has an ended status.
  return (
    <div className={styles.row}>
      <span className={styles.cover}>
        <BookCoverImage path={book.value.image} width={48} />
        {calendarShowStatusBadge && endedOnDay(read, day) && (
          <span className={styles.badge}>
            <RoundIconBadge icon={readStatusIcon(read.status)} size={20} iconSize={11} />
          </span>
        )}
      </span>
      <div className={styles.words}>
        <p className={styles.title}>
          <bdi>{book.value.title}</bdi>
        </p>
        {isEnded(read.status) && <StarRatingView rating={read.star} size={18} color="var(--star)" />}
        {(read.start > 0 || read.end > 0) && (
          <DateRangeText start={dayOf(read.start)} end={dayOf(read.end)} pattern={dateFormat} />
        )}
        <ReadDoneCountLabel book={book.value} read={read} />
      </div>
    </div>
  );
}
