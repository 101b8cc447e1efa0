import type { CSSProperties } from "react";
import { firstCharacters } from "@/text/firstCharacters";
import { seedOfText } from "../patterns/seedOfText";
import styles from "./CoverTitle.module.css";

/** In the place of a missing cover: the title on a colour of its own, or its first letter where there is no room. */
export function CoverTitle({ title }: { title: string }) {
  return (
    <span
      className={styles.ground}
      style={
        { "--hue": seedOfText(title) % 360, "--longest-word": widthOfLongestWord(title) } as CSSProperties
      }
      aria-hidden="true"
    >
      <span className={styles.title} data-korean={/\p{Script=Hangul}/u.test(title) || undefined}>
        {title}
      </span>
      <span className={styles.letter}>{firstCharacters(title, 1)}</span>
    </span>
  );
}

/** Longer words are parted: in letters that small, nobody could read them. */
const LONGEST = 9;

/** About how wide it is, as a multiple of its font's size. Chinese and Japanese may be parted anywhere. */
function widthOfLongestWord(title: string): number {
  const words = title.split(/[\s\p{Pd}\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]/u);
  const widths = words.map((word) => [...word].reduce((width, letter) => width + widthOf(letter), 0));
  return Math.max(1, ...widths.filter((width) => width < LONGEST));
}

function widthOf(letter: string): number {
  if (/\p{Script=Hangul}/u.test(letter)) return 0.95;
  return /\p{Lu}/u.test(letter) ? 0.7 : 0.6;
}
