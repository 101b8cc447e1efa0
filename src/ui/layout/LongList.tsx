import { useVirtualizer } from "@tanstack/react-virtual";
import {
  type Key,
  memo,
  type ReactNode,
  useCallback,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from "react";
import { findUsualMove } from "./findUsualMove";
import styles from "./LongList.module.css";
import { scrolledBy, scrollerOf } from "./scroller";

interface Entry {
  readonly key: Key;
}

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

/** What the reader sees of a list. */
interface Sight {
  turn: number;
  offset: number;
  inSight: (Entry & { start: number })[];
}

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

  useEffect(() => {
    const page = scroller.current!;
    const look = () => setTop(Math.round(page.scrollTop - scrolledBy(list.current!, page)));
    const sizes = new ResizeObserver(look);
    sizes.observe(page);
    sizes.observe(list.current!);
    return () => sizes.disconnect();
  }, []);

  const hasItems = shown.length > 0;
  // biome-ignore lint/correctness/useExhaustiveDependencies: another layout has another height
  useLayoutEffect(() => {
    if (hasItems) setCellHeight(isGrid ? list.current!.firstElementChild!.clientHeight : undefined);
  }, [hasItems, isGrid, columns, estimatedHeight]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the sizes of another layout are worth nothing
  useLayoutEffect(() => rows.measure(), [rows, columns, rowHeight]);

  const before = useRef<Sight>({ turn, offset: 0, inSight: [] });
  const keepPlace = useEffectEvent(() => {
    const page = scroller.current!;
    if (turn !== before.current.turn) {
      page.scrollTop = 0;
      return;
    }
    const moves = before.current.inSight.flatMap(({ key, start }) => {
      const index = entries.findIndex((entry) => entry.key === key);
      return index < 0 ? [] : [rows.measurementsCache[Math.floor(index / columns)]!.start - start];
    });
    const moved = findUsualMove(moves, rowHeight);
    if (moved) page.scrollTop += moved;
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: only other entries can move what is in sight
  useLayoutEffect(() => keepPlace(), [entries]);

  /** The entry that led the screen when the columns last changed. */
  const leader = useRef<Key>(null);
  const keepLeader = useEffectEvent(() => {
    // By now the page may have been moved, with the height of what it shows.
    const clear = before.current.offset + COVERED - 1;
    const inSight = before.current.inSight.filter(({ start }) => start > clear);
    const highest = Math.min(...inSight.map(({ start }) => start));
    const firstRow = inSight.filter(({ start }) => start === highest);
    // A phone that is turned back shows what it did before.
    const { key } = firstRow.find((entry) => entry.key === leader.current) ?? firstRow[0] ?? {};
    const index = entries.findIndex((entry) => entry.key === key);
    if (index < 0) return;
    leader.current = entries[index]!.key;
    rows.scrollToIndex(Math.floor(index / columns), { align: "start" });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: rows, a grid and a turned phone have other columns
  useLayoutEffect(() => keepLeader(), [columns]);
  useLayoutEffect(() => {
    const offset = rows.scrollOffset ?? 0;
    // At its top, the reader sees what comes there.
    const seen = offset > top ? shown.filter((row) => row.end > offset) : [];
    const inSight = seen.flatMap(({ index, start }) =>
      entries.slice(index * columns, (index + 1) * columns).map(({ key }) => ({ key, start })),
    );
    // The same one holds the place as long as it is seen: in a grid, each change moves others to another row.
    const holder = inSight.find(({ key }) => key === before.current.inSight[0]?.key);
    before.current = { turn, offset, inSight: holder ? [holder, ...inSight] : inSight };
  });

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
            <Item entry={entry} render={renderItem as (entry: Entry) => ReactNode} />
          </li>
        )),
      )}
    </ul>
  );
}

/** While the list scrolls, only the items that come into sight are rendered. */
const Item = memo(({ entry, render }: { entry: Entry; render: (entry: Entry) => ReactNode }) =>
  render(entry),
);
