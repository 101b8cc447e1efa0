import type { Virtualizer } from "@tanstack/react-virtual";
import { type Key, useLayoutEffect, useRef } from "react";
import { findUsualMove } from "./findUsualMove";

interface Entry {
  readonly key: Key;
}

interface Shown {
  entries: readonly Entry[];
  /** How many stand beside each other. */
  columns: number;
  /** Another value brings the reader back to the top, with the entries that come along. */
  turn: number;
}

/**
 * What the reader looks at stays where it is when entries come and go above it, and stays on screen when the columns
 * change. Call it once the rows know their sizes.
 */
export function useKeptPlace(rows: Virtualizer<Element, Element>, { entries, columns, turn }: Shown): void {
  const shown = rows.getVirtualItems();
  /** What was there when the list was last drawn, and where. */
  const before = useRef({ entries, columns, turn, offset: 0, inSight: [] as (Entry & { start: number })[] });
  /** The entry that led the screen when the columns last changed. */
  const leader = useRef<Key>(null);

  function rowOf(key: Key | undefined): number | undefined {
    const index = entries.findIndex((entry) => entry.key === key);
    return index < 0 ? undefined : Math.floor(index / columns);
  }

  function goAlong(): void {
    const moves = before.current.inSight.flatMap(({ key, start }) => {
      const row = rowOf(key);
      return row === undefined ? [] : [rows.measurementsCache[row]!.start - start];
    });
    const moved = findUsualMove(moves, rows.options.estimateSize(0));
    if (moved) rows.scrollElement!.scrollTop += moved;
  }

  function keepLeader(): void {
    // By now the page may have been moved, with the height of what it shows.
    const clear = before.current.offset + rows.options.scrollPaddingStart - 1;
    const inSight = before.current.inSight.filter(({ start }) => start > clear);
    const highest = Math.min(...inSight.map(({ start }) => start));
    const firstRow = inSight.filter(({ start }) => start === highest);
    // A phone that is turned back shows what it did before.
    const { key } = firstRow.find((entry) => entry.key === leader.current) ?? firstRow[0] ?? {};
    const row = rowOf(key);
    if (row === undefined) return;
    leader.current = key!;
    rows.scrollToIndex(row, { align: "start" });
  }

  function lookAround(): void {
    const offset = rows.scrollOffset ?? 0;
    // At its top, the reader sees what comes there.
    const isAtTop = offset <= rows.options.scrollMargin;
    const seen = isAtTop ? [] : shown.filter((row) => row.end > offset);
    const inSight = seen.flatMap(({ index, start }) =>
      entries.slice(index * columns, (index + 1) * columns).map(({ key }) => ({ key, start })),
    );
    // The same one holds the place as long as it is seen: in a grid, each change moves others to another row.
    const holder = inSight.find(({ key }) => key === before.current.inSight[0]?.key);
    before.current = { entries, columns, turn, offset, inSight: holder ? [holder, ...inSight] : inSight };
  }

  useLayoutEffect(() => {
    if (entries !== before.current.entries) {
      if (turn === before.current.turn) goAlong();
      else rows.scrollElement!.scrollTop = 0;
    }
    if (columns !== before.current.columns) keepLeader();
    lookAround();
  });
}
