import type { BookModel } from "@/model/books/BookModel";
import { BookCoverImage } from "@/ui/pictures/BookCoverImage";
import styles from "./BookLine.module.css";

/** A book, and what there is to say or to ask about it. */
export function BookLine({ book, message }: { book: BookModel; message: string }) {
  return (
    <span className={styles.line}>
      <BookCoverImage path={book.image} />
      <span className={styles.words}>
        <bdi>{book.title}</bdi>
        <span className={styles.message}>{message}</span>
      </span>
    </span>
  );
}
