import { useVirtualizer } from "@tanstack/react-virtual";
import { type ReactNode, useCallback, useEffect, useLayoutEffect, useRef, useState } from "react";
import { type Entry, ListItem } from "./ListItem";
import styles from "./LongList.module.css";
import { scrolledBy, scrollerOf } from "./scroller";
import { useKeptPlace } from "./useKeptPlace";

interface LongListProps<E extends Entry> {
  entries: readonly E[];
  /** Keep the function the same while the items look the same. */
  renderItem: (entry: E) => ReactNode;
  /** With more than one, all items are equally high. */
  columns?: number;
  /** Roughly how high an item is, for those that were not on screen yet. */
  estimatedHeight: number;
  /** The reader comes near the end: whoever has more entries adds them. */
  onNearEnd?: () => void;
  /** Another value brings the reader back to the top. */
  turn?: number;
}

/** How many rows before the end more entries are asked for. */
const NEAR = 20;
/** How much of the page's top its buttons may cover. */
const COVERED = 80;

/**
 * A list as long as it likes, of which only what is near the screen exists. It scrolls with the page it is on, and what
 * the reader looks at stays where it is when entries come and go above it.
 */
export function LongList<E extends Entry>(props: LongListProps<E>) {
  const { entries, renderItem, columns = 1, estimatedHeight, onNearEnd, turn = 0 } = props;
  const list = useRef<HTMLUListElement>(null);
  const scroller = useRef<Element>(null);
  // Before the rows ask for it.
  useLayoutEffect(() => {
    scroller.current = scrollerOf(list.current!);
  }, []);
  /** How far below the top of what scrolls the list begins. */
  const [top, setTop] = useState(0);
  // Each scrolling draws the list anew, and what stands above it may have grown by then.
  useLayoutEffect(() => {
    const page = scroller.current!;
    setTop(Math.round(page.scrollTop - scrolledBy(list.current!, page)));
  });
  const rowCount = Math.ceil(entries.length / columns);
  const isGrid = columns > 1;
  /** How high each cell of a grid is. */
  const [cellHeight, setCellHeight] = useState<number>();
  const rowHeight = cellHeight ?? estimatedHeight;
  const rows = useVirtualizer<Element, Element>({
    count: rowCount,
    getScrollElement: () => scroller.current,
    estimateSize: () => rowHeight,
    getItemKey: useCallback((row: number) => (columns === 1 ? entries[row]!.key : row), [entries, columns]),
    scrollMargin: top,
    overscan: 3,
    scrollPaddingStart: COVERED,
  });
  const shown = rows.getVirtualItems();

  const hasItems = shown.length > 0;
  // biome-ignore lint/correctness/useExhaustiveDependencies: another layout has another height
  useLayoutEffect(() => {
    if (hasItems) setCellHeight(isGrid ? list.current!.firstElementChild!.clientHeight : undefined);
  }, [hasItems, isGrid, columns, estimatedHeight]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the sizes of another layout are worth nothing
  useLayoutEffect(() => rows.measure(), [rows, columns, rowHeight]);

  useKeptPlace(rows, { entries, columns, turn });

  const isNearEnd = (shown.at(-1)?.index ?? 0) >= rowCount - NEAR;
  // biome-ignore lint/correctness/useExhaustiveDependencies: with each page that comes it is asked again
  useEffect(() => {
    if (isNearEnd) onNearEnd?.();
  }, [isNearEnd, entries, onNearEnd]);

  return (
    <ul ref={list} className={styles.list} style={{ blockSize: rows.getTotalSize() }}>
      {shown.flatMap((row) =>
        entries.slice(row.index * columns, (row.index + 1) * columns).map((entry, column) => (
          <li
            key={entry.key}
            ref={isGrid ? undefined : rows.measureElement}
            data-index={row.index}
            className={styles.item}
            style={{
              insetBlockStart: row.start - top,
              insetInlineStart: `${(100 * column) / columns}%`,
              inlineSize: `${100 / columns}%`,
            }}
          >
            <ListItem entry={entry} render={renderItem as (entry: Entry) => ReactNode} />
          </li>
        )),
      )}
    </ul>
  );
}
