import {
  type Key,
  memo,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from "react";
import { flushSync } from "react-dom";
import styles from "./MasonryGridLayout.module.css";
import { placeInColumns } from "./placeInColumns";
import { scrolledBy, scrollerOf } from "./scroller";

interface MasonryGridLayoutProps {
  count: number;
  itemKey: (index: number) => Key;
  renderItem: (index: number) => ReactNode;
  columns: number;
  /** Roughly how high an item is, for those that were not on screen yet. */
  estimatedHeight: number;
}

/** How far beyond the screen items are ready, and after how much scrolling more are made. */
const MARGIN = 600;
const STRIDE = 100;

/**
 * A long list of items that differ in height, in columns that fill up evenly. It scrolls with the page it is on, and
 * only what is near the screen exists.
 */
export function MasonryGridLayout(props: MasonryGridLayoutProps) {
  const { count, itemKey, renderItem, columns, estimatedHeight } = props;
  const grid = useRef<HTMLDivElement>(null);
  // Filled in place; a new wrapper says that the items have to be placed anew.
  const [heights, setHeights] = useState(() => ({ of: new Map<Key, number>() }));
  const [start, setStart] = useState(0);
  /** The first item in sight, which stays where it is when others turn out higher than thought. */
  const anchor = useRef<{ index: number; key: Key; top: number }>(undefined);

  const { places, height } = useMemo(() => {
    const known = Array.from({ length: count }, (_, index) => heights.of.get(itemKey(index)));
    return placeInColumns(
      known.map((each) => each ?? estimatedHeight),
      columns,
    );
  }, [heights, count, itemKey, estimatedHeight, columns]);

  const keyOf = (item: Element) => itemKey(Number((item as HTMLElement).dataset.index));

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
    setStart(Math.floor(top / STRIDE) * STRIDE);
    const index = top > 0 ? places.findIndex((place) => place.bottom > top) : -1;
    anchor.current = index < 0 ? undefined : { index, key: itemKey(index), top: places[index]!.top };
  });

  useLayoutEffect(() => {
    // Those that were measured before are watched, which costs less than to ask them.
    if (measure([...grid.current!.children].filter((item) => !heights.of.has(keyOf(item))))) return;
    const kept = anchor.current;
    if (!kept || kept.index >= count || itemKey(kept.index) !== kept.key) return;
    const moved = places[kept.index]!.top - kept.top;
    if (moved === 0) return;
    kept.top += moved;
    scrollerOf(grid.current!).scrollTop += moved;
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
    const observer = new ResizeObserver((entries) => {
      flushSync(() => measure(entries.map((entry) => entry.target)));
    });
    return (item: Element | null) => {
      if (!item) return;
      observer.observe(item);
      return () => observer.unobserve(item);
    };
  });

  const end = start + STRIDE + window.innerHeight + MARGIN;
  const shown: number[] = [];
  for (const [index, { top, bottom }] of places.entries()) {
    if (top >= end) break;
    if (bottom > start - MARGIN) shown.push(index);
  }
  return (
    <div ref={grid} className={styles.grid} style={{ blockSize: height }}>
      {shown.map((index) => (
        <div
          key={itemKey(index)}
          ref={follow}
          data-index={index}
          className={styles.item}
          style={{
            insetBlockStart: places[index]!.top,
            insetInlineStart: `${(100 * places[index]!.column) / columns}%`,
            inlineSize: `${100 / columns}%`,
          }}
        >
          <Item index={index} render={renderItem} />
        </div>
      ))}
    </div>
  );
}

/** While the list scrolls, only the items that come into sight are rendered. */
const Item = memo(({ index, render }: { index: number; render: (index: number) => ReactNode }) =>
  render(index),
);
