import { defaultRangeExtractor, type Range, useVirtualizer } from "@tanstack/react-virtual";
import { type KeyboardEvent, type MouseEvent, useCallback, useEffect, useLayoutEffect, useRef } from "react";
import { readingDayStart } from "@/model/stats/readingDays";
import { translate } from "@/text/texts";
import { SmallSpinner } from "../loading/spinners";
import { cubicBezier } from "../motion/cubicBezier";
import { animateScroll } from "./animateScroll";
import { DayCell, type StripDay } from "./DayCell";
import { type MonthLabel, MonthLabels } from "./MonthLabels";
import { DAY_WIDTH, ROOM_AFTER, ROOM_BEFORE } from "./monthSpans";
import styles from "./ReadingDayStrip.module.css";

interface ReadingDayStripProps {
  /** One for each reading day, the oldest first. */
  days: readonly StripDay[];
  selected: Date;
  onSelect: (day: Date) => void;
  /** Is asked for when the reader comes near the oldest day, and puts days before it. */
  loadEarlier: () => Promise<unknown>;
  monthLabel: MonthLabel;
}

const NEAR_THE_START = 86;
const WAIT = 500;
const ease = cubicBezier(0.25, 0.1, 0.25, 1);

/**
 * The days of a reader's life with books, to choose one from. The strip scrolls from its newest day, against the
 * reading direction, so that older days can come without moving those in view.
 */
export function ReadingDayStrip(props: ReadingDayStripProps) {
  const { days, selected, onSelect, loadEarlier, monthLabel } = props;
  const scroller = useRef<HTMLDivElement>(null);
  const waiting = useRef<ReturnType<typeof setTimeout>>(undefined);
  const isRtl = document.documentElement.dir === "rtl";
  const newest = days.length - 1;
  const selectedTime = readingDayStart(selected).getTime();
  const selectedIndex = days.findIndex(({ day }) => day.getTime() === selectedTime);
  /** The one that the tab key leads to. */
  const reachable = selectedIndex < 0 ? newest : selectedIndex;

  const strip = useVirtualizer({
    horizontal: true,
    isRtl: !isRtl,
    count: days.length,
    getScrollElement: () => scroller.current,
    estimateSize: () => DAY_WIDTH,
    paddingStart: ROOM_AFTER,
    paddingEnd: ROOM_BEFORE,
    overscan: 8,
    getItemKey: useCallback((index) => days[days.length - 1 - index]!.day.getTime(), [days]),
    rangeExtractor: (range: Range) => {
      const indexes = new Set([...defaultRangeExtractor(range), newest - reachable]);
      return [...indexes].sort((a, b) => b - a);
    },
  });

  /** Where the scroller stands when a day is in view, a little after the middle: more is behind than ahead. */
  function placeOf(index: number): number {
    const { scrollWidth, clientWidth } = scroller.current!;
    const fromOldest = Math.max(index * DAY_WIDTH + 40 - clientWidth / 2, 0);
    const fromNewest = Math.max(scrollWidth - clientWidth - fromOldest, 0);
    return isRtl ? fromNewest : -fromNewest;
  }

  const isEmpty = days.length === 0;
  // biome-ignore lint/correctness/useExhaustiveDependencies: only where it starts
  useLayoutEffect(() => {
    if (selectedIndex >= 0) scroller.current!.scrollLeft = placeOf(selectedIndex);
  }, [isEmpty]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the focus goes with the chosen day
  useLayoutEffect(() => {
    const focused = document.activeElement;
    if (!scroller.current!.contains(focused) || focused === scroller.current) return;
    scroller.current!.querySelector<HTMLElement>('[tabindex="0"]')?.focus({ preventScroll: true });
  }, [selected]);

  useEffect(() => () => clearTimeout(waiting.current), []);

  function loadWhenNear(): void {
    const fromOldest = strip.getTotalSize() - strip.scrollRect!.width - strip.scrollOffset!;
    if (waiting.current || fromOldest >= NEAR_THE_START) return;
    waiting.current = setTimeout(async () => {
      try {
        await loadEarlier();
      } finally {
        waiting.current = undefined;
      }
    }, WAIT);
  }

  function choose(index: number): void {
    const entry = days[index];
    if (!entry) return;
    onSelect(entry.day);
    animateScroll(scroller.current!, placeOf(index), 300, ease);
  }

  function onClick({ target }: MouseEvent<HTMLElement>): void {
    const cell = (target as Element).closest<HTMLElement>("[data-day]");
    if (cell) choose(days.findIndex(({ day }) => day.getTime() === Number(cell.dataset.day)));
  }

  function onKeyDown(event: KeyboardEvent): void {
    const step = { ArrowLeft: -1, ArrowRight: 1 }[event.key];
    if (!step) return;
    event.preventDefault();
    choose(reachable + (isRtl ? -step : step));
  }

  return (
    <div className={styles.strip}>
      <div
        ref={scroller}
        role="radiogroup"
        aria-label={translate("stat.daily.days")}
        className={styles.scroller}
        onScroll={loadWhenNear}
        onClick={onClick}
        onKeyDown={onKeyDown}
      >
        <div
          className={styles.days}
          style={{ inlineSize: strip.getTotalSize() }}
          data-scrolling={strip.isScrolling || undefined}
        >
          <span className={styles.loading}>
            <SmallSpinner />
          </span>
          {strip.getVirtualItems().map(({ key, index, start }) => (
            <DayCell
              key={key}
              entry={days[newest - index]!}
              place={start}
              isSelected={newest - index === selectedIndex}
              isReachable={newest - index === reachable}
            />
          ))}
        </div>
      </div>
      <MonthLabels scroller={scroller} days={days} monthLabel={monthLabel} isRtl={isRtl} />
    </div>
  );
}
