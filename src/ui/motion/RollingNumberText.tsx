/*
 * Renders the number as text, then lets a layout effect overwrite the digits in the DOM until they
 * have settled on that text. React state is not involved in the single changes. When motion is
 * reduced, the effect does nothing and the rendered number simply stands there.
 */
import { useLayoutEffect, useRef } from "react";
import { formatNumberGrouped } from "@/text/numbers";
import { ShrinkingText } from "../words/ShrinkingText";
import { isMotionReduced } from "./isMotionReduced";
import { playReveal } from "./playReveal";
import styles from "./reveal.module.css";

interface RollingNumberTextProps {
  value: number;
  /** Groups the thousands. */
  hasSeparators?: boolean;
  className?: string;
}

/** A number whose digits run through others before they settle, as large as its line allows. */
export function RollingNumberText({ value, hasSeparators, className }: RollingNumberTextProps) {
  const text = hasSeparators ? formatNumberGrouped(value) : String(value);
  const ref = useRef<HTMLSpanElement>(null);
  // Runs before the browser paints, so the final number does not flash up ahead of the zeros.
  useLayoutEffect(() => {
    if (isMotionReduced()) return;
    const element = ref.current!;
    // Only digits are replaced, so separators keep their places: "1,234" begins as "0,000".
    const shown = [...text.replaceAll(/\d/g, "0")];
    // The indexes of the digits within the text; "1,234" gives 0, 2, 3 and 4. `put` takes a
    // position in this list, not in the text.
    const places = [...text].flatMap((character, index) => (/\d/.test(character) ? [index] : []));
    const put = (place: number, digit: string) => {
      shown[places[place]!] = digit;
      element.textContent = shown.join("");
    };
    element.textContent = shown.join("");
    return playReveal(
      places.length,
      (place) => put(place, String(Math.floor(Math.random() * 10))),
      (place) => put(place, text[places[place]!]!),
    );
  }, [text]);
  // The key gives a new text a new span, so React does not go on with one whose content the effect
  // has overwritten. The label names the final number while the digits still change.
  return (
    <ShrinkingText className={className}>
      <span key={text} ref={ref} className={styles.digits} role="img" aria-label={text}>
        {text}
      </span>
    </ShrinkingText>
  );
}
