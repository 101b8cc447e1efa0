import type { BookEntry } from "@/model/books/BookEntry";
import { addNote } from "@/notes/addNote";
import { translate } from "@/text/texts";
import { openReadTimer } from "@/timer/openReadTimer";
import { IconActionPill } from "@/ui/buttons/IconActionPill";

import styles from "./BookActions.module.css";

/** What a reader does most with a book, always within reach. */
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
  return (
    <div data-foot className={styles.actions}>
      <IconActionPill size={28} items={isBeingRead ? [timer, note] : [note]} />
    </div>
  );
}
