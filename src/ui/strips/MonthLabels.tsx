import { type RefObject, useLayoutEffect, useState } from "react";
import type { StripDay } from "./DayCell";
import { DAY_WIDTH, monthSpans, ROOM_AFTER, ROOM_BEFORE } from "./monthSpans";
import styles from "./ReadingDayStrip.module.css";

/** The words for a month; with its year where the months in view are of two years. */
export type MonthLabel = (year: number, month: number, withYear: boolean) => string;

interface MonthLabelsProps {
  /** The strip, which scrolls from its newest day. */
  scroller: RefObject<HTMLElement | null>;
  days: readonly StripDay[];
  monthLabel: MonthLabel;
  isRtl: boolean;
}

/** Each month over the middle of its days in view. */
export function MonthLabels({ scroller, days, monthLabel, isRtl }: MonthLabelsProps) {
  const [{ fromNewest, width }, setView] = useState({ fromNewest: 0, width: 0 });

  useLayoutEffect(() => {
    const strip = scroller.current!;
    const read = () => setView({ fromNewest: Math.abs(strip.scrollLeft), width: strip.clientWidth });
    const observer = new ResizeObserver(read);
    observer.observe(strip);
    strip.addEventListener("scroll", read, { passive: true, capture: true });
    return () => {
      observer.disconnect();
      strip.removeEventListener("scroll", read, { capture: true });
    };
  }, [scroller]);

  const length = ROOM_BEFORE + days.length * DAY_WIDTH + ROOM_AFTER;
  const spans = width > 0 ? monthSpans(days, length - width - fromNewest, width) : [];
  const withYear = spans[0]?.year !== spans.at(-1)?.year;
  return (
    <div className={styles.months} aria-hidden="true">
      {spans.map(({ year, month, middle }) => {
        const left = isRtl ? width - middle : middle;
        // Near the sides it stays whole.
        const place = `clamp(0px, ${left}px - 50%, ${width}px - 100%)`;
        return (
          <span
            key={`${year} ${month}`}
            className={styles.month}
            style={{ transform: `translateX(${place})` }}
          >
            {monthLabel(year, month, withYear)}
          </span>
        );
      })}
    </div>
  );
}
