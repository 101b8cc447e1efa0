/*
 * Draws one book as a row by filling the shared book card with what the look of the list asks for.
 * Selection and taps go through to that card untouched, while stars and figures are placed inside
 * it as children.
 */
import type { BookEntry } from "@/model/books/BookEntry";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { useSettings } from "@/state/useSettings";
import { StarRatingView } from "@/ui/charts/StarRatingView";
import { BookCard } from "@/ui/rows/BookCard";
import type { BookItemLook } from "./BookItemLook";
import styles from "./BookListRow.module.css";
import { figuresOfItem } from "./figuresOfItem";
import { starsOfItem } from "./starsOfItem";

interface BookListRowProps {
  book: BookEntry;
  look: BookItemLook;
  /**
   * Null when the list isn't about a status or the book has no reading with it. The card then
   * falls back on the latest reading but gets no badge, as the badge tells the number of the
   * reading asked for.
   */
  reading: ReadRecordModel | null;
  /** While books are being selected: whether this one is. */
  isSelected?: boolean;
  onTap: () => void;
  onLongPress?: () => void;
}

/** A book in a list, with the figures that the list is about. */
export function BookListRow({ book, look, reading, ...rest }: BookListRowProps) {
  const { dateFormat } = useSettings();
  const stars = look.showsStars ? starsOfItem(book.value, reading) : null;
  return (
    <BookCard
      {...rest}
      className={styles.row}
      book={book}
      badge={reading ? String(reading.nth) : undefined}
      reading={reading ?? book.value.latestRead()}
      showsStatus={look.showsStatusIcon}
      showsSeries
      seriesKeyOfList={look.seriesKey}
      showsCreators
    >
      {stars !== null && <StarRatingView rating={stars} size={18} color="var(--star)" />}
      {figuresOfItem(book.value, look, dateFormat).map((figure) => (
        <p key={figure} className={styles.figure}>
          {figure}
        </p>
      ))}
    </BookCard>
  );
}
