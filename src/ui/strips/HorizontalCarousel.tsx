import { type ReactNode, type Ref, useEffect, useImperativeHandle, useRef, useState } from "react";
import { cubicBezier } from "../motion/cubicBezier";
import { animateScroll } from "./animateScroll";
import { followDrag } from "./followDrag";
import styles from "./HorizontalCarousel.module.css";

export interface CarouselHandle {
  /** Moves to a card, after a moment in which the reader sees where it goes from. */
  showPage: (page: number) => void;
}

interface HorizontalCarouselProps {
  count: number;
  renderItem: (index: number, isCurrent: boolean) => ReactNode;
  /** Hears of each card that comes into the middle. */
  onPageChange?: (page: number) => void;
  ref?: Ref<CarouselHandle>;
}

const easeInOut = cubicBezier(0.42, 0, 0.58, 1);
const restThenMove = (time: number) => easeInOut(Math.max(time * 2 - 1, 0));

/** Cards to swipe through, each almost as wide as the app. It opens on the first and moves on to the second. */
export function HorizontalCarousel({ count, renderItem, onPageChange, ref }: HorizontalCarouselProps) {
  const scroller = useRef<HTMLUListElement>(null);
  const [page, setPage] = useState(0);

  const cardWidth = () => scroller.current!.firstElementChild!.clientWidth;

  function showPage(index: number): void {
    const place = index * cardWidth();
    const isRtl = getComputedStyle(scroller.current!).direction === "rtl";
    animateScroll(scroller.current!, isRtl ? -place : place, 800, restThenMove);
  }
  useImperativeHandle(ref, () => ({ showPage }));

  // biome-ignore lint/correctness/useExhaustiveDependencies: only where it starts
  useEffect(() => {
    if (count > 1) showPage(1);
  }, []);

  function onScroll(): void {
    const now = Math.round(Math.abs(scroller.current!.scrollLeft) / cardWidth());
    if (now === page || !Number.isFinite(now)) return;
    setPage(now);
    onPageChange?.(now);
  }

  return (
    <ul ref={scroller} className={styles.carousel} onScroll={onScroll} onPointerDown={followDrag}>
      {Array.from({ length: count }, (_, index) => (
        <li key={String(index)} className={styles.item}>
          {Math.abs(index - page) <= 2 && renderItem(index, index === page)}
        </li>
      ))}
    </ul>
  );
}
