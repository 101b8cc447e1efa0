/*
 * Draws the progress of a current or paused reading as a thin animated bar.
 */
import type { BookModel } from "@/model/books/BookModel";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { formatPercent, isLengthKnown } from "@/model/books/readingProgress";
import { AnimatedProgressBar } from "@/ui/motion/AnimatedProgressBar";

interface ReadingProgressBarProps {
  book: BookModel;
  reading?: ReadRecordModel | null;
  height?: number;
  radius?: number;
}

/** How far a book is read that is being read, or pauses; nothing while its length is not known. */
export function ReadingProgressBar({ book, reading, height = 5, radius = 0 }: ReadingProgressBarProps) {
  // Without a given reading, one that is going on wins over a paused one.
  const read = reading ?? book.latestReadWithStatus("READING") ?? book.latestReadWithStatus("PAUSE");
  // A given reading with another status, such as a finished one, hides the bar; no other reading
  // is searched for in its place. The page is measured against the length of the book, not of the
  // reading.
  if (!isLengthKnown(book) || (read?.status !== "READING" && read?.status !== "PAUSE")) return null;
  return (
    <AnimatedProgressBar
      value={formatPercent(read.page, book.totalPage) / 100}
      height={height}
      radius={radius}
      color="color-mix(in srgb, var(--progress) 70%, transparent)"
      trackColor="color-mix(in srgb, var(--progress) 40%, transparent)"
    />
  );
}
