import type { BookEntry } from "@/model/books/BookEntry";
import { translate } from "@/text/texts";
import { openReadTimer } from "@/timer/openReadTimer";
import { IconActionPill } from "@/ui/buttons/IconActionPill";

import styles from "./BookActions.module.css";

/** What a reader does most with a book, always within reach. */
export function BookActions({ book }: { book: BookEntry }) {
  if (!book.value.latestReadWithStatus("READING")) return null;
  const timer = {
    icon: "images/icon_svg/stopwatch.svg",
    label: translate("readTimer.title"),
    onTap: () => openReadTimer(book, "book"),
  };
  return <IconActionPill className={styles.actions} size={28} items={[timer]} />;
}
