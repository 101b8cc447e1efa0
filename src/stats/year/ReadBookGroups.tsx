import { type ComponentProps, useCallback, useRef } from "react";
import { BookGridCard } from "@/books/items/BookGridCard";
import { bookGrid } from "@/books/items/bookGrid";
import { openBook } from "@/books/items/openBook";
import type { BookReadEntry } from "@/model/stats/bookEntries";
import { useWidth } from "@/ui/layout/useWidth";
import { GroupedList } from "./GroupedList";
import styles from "./ReadBookGroups.module.css";

type Groups = ComponentProps<typeof GroupedList<BookReadEntry>>["groups"];

const LOOK = { showsStars: true };
const keyOf = ({ book, read }: BookReadEntry) => `${book.key} ${read.nth}`;

/** Finished books in a grid, under what they have in common. */
export function ReadBookGroups({ groups }: { groups: Groups }) {
  const box = useRef<HTMLDivElement>(null);
  const width = useWidth(box);
  const { columns, cardWidth } = bookGrid(width);
  const renderEntry = useCallback(
    ({ book, read }: BookReadEntry) => (
      <div className={styles.cell}>
        <BookGridCard book={book} reading={read} look={LOOK} width={cardWidth} onTap={() => openBook(book)} />
      </div>
    ),
    [cardWidth],
  );
  return (
    <div ref={box} className={styles.groups}>
      {width > 0 && <GroupedList groups={groups} keyOf={keyOf} renderEntry={renderEntry} columns={columns} />}
    </div>
  );
}
