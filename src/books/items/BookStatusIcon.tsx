/*
 * Shows the status of a reading as a round icon with a label.
 */
import type { BookModel } from "@/model/books/BookModel";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { readStatusLabel } from "@/model/books/ReadStatus";
import { RoundIconBadge } from "@/ui/badges/RoundIconBadge";
import { readStatusIcon } from "@/ui/icons/readStatusIcon";

interface BookStatusIconProps {
  book: BookModel;
  /** The book's latest reading when not given. */
  reading?: ReadRecordModel | null;
}

export function BookStatusIcon({ book, reading }: BookStatusIconProps) {
  // Null and undefined both lead on to the book's latest reading, and a book without readings
  // counts as not started.
  const { status } = reading ?? book.latestRead() ?? { status: "NOT_STARTED" };
  return <RoundIconBadge icon={readStatusIcon(status)} label={readStatusLabel(status)} />;
}
