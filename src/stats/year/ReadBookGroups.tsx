/*
 * Measures the width it is given, derives the number of columns and the card width from it, and
 * hands the groups to GroupedList with a renderer for one cell.
 */
import { useCallback, useRef } from "react";
import { BookGridCard } from "@/books/items/BookGridCard";
import { bookGrid } from "@/books/items/bookGrid";
import { openBook } from "@/books/items/openBook";
import type { BookReadEntry } from "@/model/stats/bookEntries";
import type { StatGroup } from "@/model/stats/sections";
import { bookCountText } from "@/text/bookCountText";
import { useWidth } from "@/ui/layout/useWidth";
import { GroupedList } from "./GroupedList";
import { readKey } from "./ReadBookCard";
import styles from "./ReadBookGroups.module.css";

/**
 * One shared object, so the cards get the same look on every render.
 */
const LOOK = { showsStars: true };
const countOf = (entries: readonly BookReadEntry[]) => bookCountText(entries.length);

/** Finished books in a grid, under what they have in common. */
export function ReadBookGroups({ groups }: { groups: readonly StatGroup<BookReadEntry>[] }) {
  const box = useRef<HTMLDivElement>(null);
  const width = useWidth(box);
  const { columns, cardWidth } = bookGrid(width);
  // Changes with the card width alone, so the rows are drawn anew when the grid is resized.
  const renderEntry = useCallback(
    ({ book, read }: BookReadEntry) => (
      <div className={styles.cell}>
        <BookGridCard book={book} reading={read} look={LOOK} width={cardWidth} onTap={() => openBook(book)} />
      </div>
    ),
    [cardWidth],
  );
  // The outer div is drawn even at width 0, since it is the element being measured. The list waits
  // for a real width.
  return (
    <div ref={box} className={styles.groups}>
      {width > 0 && (
        <GroupedList
          groups={groups}
          keyOf={readKey}
          sumUp={countOf}
          renderEntry={renderEntry}
          columns={columns}
        />
      )}
    </div>
  );
}
