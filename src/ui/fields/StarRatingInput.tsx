import { type PointerEvent, useRef } from "react";
import { translate } from "@/text/texts";
import { StarRatingView } from "../charts/StarRatingView";
import { useChoice } from "../choices/useChoice";
import styles from "./StarRatingInput.module.css";

interface StarRatingInputProps {
  label: string;
  /** From 0 to 5 in halves. */
  value: number;
  /** Answers `false` to refuse. */
  onChange: (stars: number) => unknown;
  size?: number;
}

/** A finger that moved less far means a tap, or scrolls the page. */
const SLACK = 8;

/** The stars that end at the touched point; none before the first one. */
function starsAt({ clientX, currentTarget }: { clientX: number; currentTarget: HTMLElement }): number {
  const { left, right, width } = currentTarget.firstElementChild!.getBoundingClientRect();
  const distance = getComputedStyle(currentTarget).direction === "rtl" ? right - clientX : clientX - left;
  return Math.min(Math.max(Math.ceil((distance / width) * 10) / 2, 0), 5);
}

/** Five stars to tap or to slide over, in halves. Before the first star the rating is taken back. */
export function StarRatingInput({ label, value, onChange, size = 36 }: StarRatingInputProps) {
  const [stars, choose] = useChoice(value, onChange);
  const startX = useRef(0);

  function rate(next: number): void {
    if (next !== stars) choose(next);
  }

  function slide(event: PointerEvent<HTMLElement>): void {
    if (event.buttons && Math.abs(event.clientX - startX.current) > SLACK) rate(starsAt(event));
  }

  return (
    <div className={styles.rating}>
      <div
        className={styles.stars}
        aria-hidden="true"
        onPointerDown={(event) => {
          startX.current = event.clientX;
          event.currentTarget.setPointerCapture(event.pointerId);
        }}
        onPointerMove={slide}
        onClick={(event) => rate(starsAt(event))}
      >
        <StarRatingView rating={stars} size={size} color="var(--star)" />
      </div>
      <input
        type="range"
        className={styles.slider}
        aria-label={label}
        aria-valuetext={translate("rating.stars", { count: stars })}
        min={0}
        max={5}
        step={0.5}
        value={stars}
        onChange={(event) => rate(Number(event.target.value))}
      />
    </div>
  );
}
