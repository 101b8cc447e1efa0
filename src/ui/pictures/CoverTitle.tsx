import type { CSSProperties } from "react";
import { firstCharacters } from "@/text/firstCharacters";
import { seedOfText } from "../patterns/seedOfText";
import styles from "./CoverTitle.module.css";

/** In the place of a missing cover: the title on a colour of its own, or its first letter where there is no room. */
export function CoverTitle({ title }: { title: string }) {
  return (
    <span
      className={styles.ground}
      style={{ "--hue": seedOfText(title) % 360 } as CSSProperties}
      aria-hidden="true"
    >
      <span className={styles.title}>{title}</span>
      <span className={styles.letter}>{firstCharacters(title, 1)}</span>
    </span>
  );
}
