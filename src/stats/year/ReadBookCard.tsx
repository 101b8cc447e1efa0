import type { ReactNode } from "react";
import { openBook } from "@/books/items/openBook";
import { ReadDoneCountLabel } from "@/books/items/ReadDoneCountLabel";
import type { BookReadEntry } from "@/model/stats/bookEntries";
import { useSettings } from "@/state/useSettings";
import { StarRatingView } from "@/ui/charts/StarRatingView";
import { BookCard } from "@/ui/rows/BookCard";
import { DateRangeText } from "@/ui/rows/DateRangeText";

/** One book can be read more than once. */
export const readKey = ({ book, read }: BookReadEntry) => `${book.key} ${read.nth}`;

/** A book with one of its readings: its stars, and when it was read or what else the page is about. */
export function ReadBookCard({
  entry: { book, read },
  children,
}: {
  entry: BookReadEntry;
  children?: ReactNode;
}) {
  const { dateFormat } = useSettings();
  return (
    <BookCard book={book} reading={read} showsSeries showsCreators onTap={openBook}>
      <StarRatingView rating={read.star} size={18} color="var(--star)" />
      {children ?? <DateRangeText start={read.start} end={read.end} pattern={dateFormat} />}
      <ReadDoneCountLabel book={book.value} read={read} />
    </BookCard>
  );
}
