import type { BookEntry } from "@/model/books/BookEntry";
import { addNote } from "@/notes/addNote";
import { translate } from "@/text/texts";
import { openReadTimer } from "@/timer/openReadTimer";
import { IconActionPill } from "@/ui/buttons/IconActionPill";
import styles from "./BookActions.module.css";

/** What a reader does most with a book. */
export function BookActions({ book }: { book: BookEntry }) {
  const timer = {
    icon: "images/icon_svg/stopwatch.svg",
    label: translate("readTimer.title"),
    onTap: () => openReadTimer(book, "book"),
  };
  const note = {
    icon: "images/icon_svg/note_add.svg",
    label: translate("notes.add"),
    onTap: () => addNote(book),
  };
  const isBeingRead = book.value.latestReadWithStatus("READING") !== null;
  return <IconActionPill size={24} items={isBeingRead ? [timer, note] : [note]} />;
}

/** The same within reach of the thumb, once those of the header are scrolled away. */
export function FloatingBookActions({ book, isShown }: { book: BookEntry; isShown: boolean }) {
  return (
    <div data-foot={isShown || undefined} className={styles.floating} inert={!isShown}>
      <BookActions book={book} />
    </div>
  );
}
