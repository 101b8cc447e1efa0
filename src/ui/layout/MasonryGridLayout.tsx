import {
  type Key,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from "react";
import { flushSync } from "react-dom";
import { findUsualMove } from "./findUsualMove";
import { type Entry, ListItem } from "./ListItem";
import styles from "./MasonryGridLayout.module.css";
import { findPlacesBetween, placeInColumns } from "./placeInColumns";
import { scrolledBy, scrollerOf } from "./scroller";

interface MasonryGridLayoutProps<E extends Entry> {
  entries: readonly E[];
  /** Keep the function the same while the items look the same. */
  renderItem: (entry: E) => ReactNode;
  columns: number;
  /** Roughly how high an item is, for those that were not on screen yet. */
  estimatedHeight: number;
  /** The reader comes near the end: whoever has more entries adds them. */
  onNearEnd?: () => void;
  /** Another value brings the reader back to the top. */
  turn?: number;
}

/** How far beyond the screen items are ready, and after how much scrolling more are made. */
const MARGIN = 600;
const STRIDE = 100;
/** How many items before the end more entries are asked for. */
const NEAR = 20;

/**
 * A long list of items that differ in height, in columns that fill up evenly. It scrolls with the page it is on, and
 * only what is near the screen exists. What the reader looks at stays where it is while other items come, go or turn out
 * higher than thought, and when the screen is turned.
 */
export function MasonryGridLayout<E extends Entry>(props: MasonryGridLayoutProps<E>) {
  const { entries, renderItem, columns, estimatedHeight, onNearEnd, turn = 0 } = props;
  const grid = useRef<HTMLUListElement>(null);
  // Filled in place; a new wrapper says that the items have to be placed anew.
  const [heights, setHeights] = useState(() => ({ of: new Map<Key, number>() }));
  const [start, setStart] = useState(0);
  /** The items that the reader sees, the first one first, and where they stood. */
  const inSight = useRef<{ key: Key; top: number }[]>([]);
  /** The item that was held when the columns last changed, and where the page stands for it until the reader scrolls. */
  const leader = useRef<Key>(null);
  const heldAt = useRef<number>(undefined);
  const before = useRef({ entries, columns, turn });

  const { places, height } = useMemo(
    () =>
      placeInColumns(
        entries.map(({ key }) => heights.of.get(key) ?? estimatedHeight),
        columns,
      ),
    [heights, entries, estimatedHeight, columns],
  );

  const keyOf = (item: Element) => entries[Number((item as HTMLElement).dataset.index)]!.key;

  /** Places the items anew when one of these is not as high as it was. */
  const measure = useEffectEvent((items: Iterable<Element>): boolean => {
    let isNew = false;
    for (const item of items) {
      const key = keyOf(item);
      const size = item.getBoundingClientRect().height;
      // A page that is hidden for a while has no sizes.
      if (size === 0 || heights.of.get(key) === size) continue;
      heights.of.set(key, size);
      isNew = true;
    }
    if (isNew) setHeights({ ...heights });
    return isNew;
  });

  const look = useEffectEvent((scroller: Element) => {
    const top = scrolledBy(grid.current!, scroller);
    if (scroller.scrollTop !== heldAt.current) heldAt.current = undefined;
    setStart(Math.floor(top / STRIDE) * STRIDE);
    // At its top, the reader sees what comes there.
    const seen = top > 0 ? findPlacesBetween(places, top, top + scroller.clientHeight) : [];
    inSight.current = seen.map((index) => ({ key: entries[index]!.key, top: places[index]!.top }));
  });

  /** Of what the reader sees, the item that has to stay where it is, with how far it would move. */
  function findHeld(hasTurned: boolean): { key: Key; move: number } | undefined {
    const moves = inSight.current.flatMap(({ key, top }) => {
      const index = entries.findIndex((entry) => entry.key === key);
      return index < 0 ? [] : [{ key, move: places[index]!.top - top }];
    });
    // Also while the others get their new heights. And a phone that is turned back shows what it did before.
    if (hasTurned) return moves.find(({ key }) => key === leader.current) ?? moves[0];
    if (entries === before.current.entries) return moves[0];
    const usual = findUsualMove(
      moves.map(({ move }) => move),
      estimatedHeight,
    );
    return moves.find(({ move }) => move === usual);
  }

  useLayoutEffect(() => {
    // Those that were measured before are watched, which costs less than to ask them.
    if (measure([...grid.current!.children].filter((item) => !heights.of.has(keyOf(item))))) return;
    const scroller = scrollerOf(grid.current!);
    const hasTurned = columns !== before.current.columns || heldAt.current !== undefined;
    const held = turn === before.current.turn ? findHeld(hasTurned) : undefined;
    if (turn !== before.current.turn) scroller.scrollTop = 0;
    before.current = { entries, columns, turn };
    if (held?.move) {
      for (const seen of inSight.current) {
        const index = entries.findIndex(({ key }) => key === seen.key);
        if (index >= 0) seen.top = places[index]!.top;
      }
      scroller.scrollTop += held.move;
    }
    if (!hasTurned) return;
    leader.current = held?.key ?? null;
    heldAt.current = scroller.scrollTop;
  });

  useEffect(() => {
    const scroller = scrollerOf(grid.current!);
    const target = scroller === document.documentElement ? document : scroller;
    const lookAgain = () => look(scroller);
    const resizes = new ResizeObserver(lookAgain);
    resizes.observe(scroller);
    target.addEventListener("scroll", lookAgain, { passive: true });
    return () => {
      resizes.disconnect();
      target.removeEventListener("scroll", lookAgain);
    };
  }, []);

  const [follow] = useState(() => {
    // Before the new size is painted.
    const observer = new ResizeObserver((items) => {
      flushSync(() => measure(items.map((item) => item.target)));
    });
    return (item: Element | null) => {
      if (!item) return;
      observer.observe(item);
      return () => observer.unobserve(item);
    };
  });

  const shown = findPlacesBetween(places, start - MARGIN, start + STRIDE + window.innerHeight + MARGIN);
  const isNearEnd = (shown.at(-1) ?? 0) >= entries.length - NEAR;
  // biome-ignore lint/correctness/useExhaustiveDependencies: with each page that comes it is asked again
  useEffect(() => {
    if (isNearEnd) onNearEnd?.();
  }, [isNearEnd, entries, onNearEnd]);

  return (
    <ul ref={grid} className={styles.grid} style={{ blockSize: height }}>
      {shown.map((index) => (
        <li
          key={entries[index]!.key}
          ref={follow}
          data-index={index}
          className={styles.item}
          style={{
            insetBlockStart: places[index]!.top,
            insetInlineStart: `${(100 * places[index]!.column) / columns}%`,
            inlineSize: `${100 / columns}%`,
          }}
        >
          <ListItem entry={entries[index]!} render={renderItem as (entry: Entry) => ReactNode} />
        </li>
      ))}
    </ul>
  );
}
