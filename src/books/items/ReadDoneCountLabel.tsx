/*
 * Labels a repeated reading with its ordinal, and renders nothing for a first one.
 */
import type { BookModel } from "@/model/books/BookModel";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { doneOrdinalText, doneReadsUpTo } from "@/model/books/readCountText";
import styles from "./ReadDoneCountLabel.module.css";

/** Says that the book had been read before. */
export function ReadDoneCountLabel({ book, read }: { book: BookModel; read: ReadRecordModel }) {
  // Below 2 there is no earlier finished reading to tell of.
  if (doneReadsUpTo(book, read) < 2) return null;
  return <p className={styles.label}>{doneOrdinalText(book, read)}</p>;
}
