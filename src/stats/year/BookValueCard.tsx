/*
 * Shows one book beside its cover with a label and a figure, and opens the book on a tap. The
 * caller picks the book and formats the figure, so nothing is worked out here.
 */
import { openBook } from "@/books/items/openBook";
import type { BookEntry } from "@/model/books/BookEntry";
import { CardBox } from "@/ui/cards/CardBox";
import { BookCoverImage } from "@/ui/pictures/BookCoverImage";
import styles from "./BookValueCard.module.css";

/** The book that stands out by a figure. */
export function BookValueCard({ book, label, value }: { book: BookEntry; label: string; value: string }) {
  // The title sits in a bdi element, so one written right to left cannot reorder the text around
  // it.
  return (
    <CardBox
      className={styles.card}
      radius={16}
      padding={24}
      shadowOpacity={0.05}
      onTap={() => openBook(book)}
    >
      <div className={styles.words}>
        <p className={styles.label}>{label}</p>
        <p className={styles.value}>{value}</p>
        <p className={styles.title}>
          <bdi>{book.value.title}</bdi>
        </p>
      </div>
      <BookCoverImage path={book.value.image} width={50} />
    </CardBox>
  );
}
