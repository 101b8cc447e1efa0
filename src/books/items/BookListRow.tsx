import type { BookModel } from "@/model/BookModel";
import type { ReadRecordModel } from "@/model/ReadRecordModel";
import type { SettingsModel } from "@/model/SettingsModel";
import { useSettings } from "@/state/useSettings";
import { formatUserDate } from "@/text/dates";
import { formatProgressValue } from "@/text/progress";
import { StarRatingView } from "@/ui/charts/StarRatingView";
import { BookCard } from "@/ui/rows/BookCard";
import type { BookEntry, BookItemLook } from "./BookItemLook";
import styles from "./BookListRow.module.css";
import { starsOfItem } from "./starsOfItem";

interface BookListRowProps {
  book: BookEntry;
  look: BookItemLook;
  reading: ReadRecordModel | null;
  /** While books are being selected: whether this one is. */
  isSelected?: boolean;
  onTap: () => void;
  onLongPress?: () => void;
}

/** A book in a list, with the figures that the list is about. */
export function BookListRow({ book, look, reading, ...rest }: BookListRowProps) {
  const settings = useSettings();
  const stars = look.showsStars ? starsOfItem(book.value, reading) : null;
  return (
    <BookCard
      {...rest}
      className={styles.row}
      book={book}
      badge={reading ? String(reading.nth) : undefined}
      showsSeries
      seriesKeyOfList={look.seriesKey}
      showsCreators
    >
      {stars !== null && <StarRatingView rating={stars} size={18} color="var(--star)" />}
      {figures(book.value, look, reading, settings).map((figure) => (
        <p key={figure} className={styles.figure}>
          {figure}
        </p>
      ))}
    </BookCard>
  );
}

function figures(
  book: BookModel,
  look: BookItemLook,
  reading: ReadRecordModel | null,
  { dateFormat, percentWithDecimalPoints }: SettingsModel,
): string[] {
  const { pageType, totalPage, realTotalPage } = reading ?? book;
  const length = book.pageType === "TIME" ? totalPage : realTotalPage;
  const purchase = book.purchases.at(-1);
  return [
    look.showsTotalLength &&
      formatProgressValue(pageType, length, percentWithDecimalPoints, { plural: true }),
    look.showsPurchaseDate && book.lastPurchaseDate && formatUserDate(book.lastPurchaseDate, dateFormat),
    look.showsPurchasePrice && purchase?.priceText(),
  ].filter((text) => typeof text === "string");
}
