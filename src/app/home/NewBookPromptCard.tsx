import { faPlus } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import { randomIntInRange } from "@/model/randomIntInRange";
import { translate } from "@/text/texts";
import { CardBox } from "@/ui/cards/CardBox";
import { Icon } from "@/ui/icons/Icon";
import styles from "./NewBookPromptCard.module.css";

interface NewBookPromptCardProps {
  height: number;
  /** Otherwise its signs have sunk out of sight, to rise again when it is. */
  isShown: boolean;
  onTap: () => void;
}

/** Size, turn, distance from the card's end and bottom, and opacity of each plus sign. */
const SIGNS = [
  [150, 0, -20, -20, 0.5],
  [20, 11.25, 100, 100, 0.07],
  [40, -22.5, 110, 130, 0.08],
  [30, -22.5, 30, 130, 0.09],
  [90, 11.25, -30, 150, 0.05],
  [80, 22.5, 130, 10, 0.08],
] as const;

/** Invites the reader to the next book. */
export function NewBookPromptCard({ height, isShown, onTap }: NewBookPromptCardProps) {
  const [motions] = useState(() =>
    SIGNS.map(() => ({ time: randomIntInRange(300, 600), depth: randomIntInRange(10, 30) })),
  );
  return (
    <CardBox className={styles.card} style={{ minBlockSize: height }} onTap={onTap}>
      <span className={styles.signs}>
        {SIGNS.map(([size, turn, end, bottom, opacity], index) => (
          <span
            key={size}
            className={styles.sign}
            style={{
              insetInlineEnd: end,
              insetBlockEnd: bottom,
              opacity: isShown ? opacity : 0,
              translate: isShown ? undefined : `0 ${motions[index]!.depth}px`,
              rotate: `${turn}deg`,
              transitionDuration: `${motions[index]!.time}ms`,
            }}
          >
            <Icon icon={faPlus} size={size} />
          </span>
        ))}
      </span>
      <p className={styles.title}>{translate("books.new.title")}</p>
      <p className={styles.message}>{translate("books.new.message")}</p>
    </CardBox>
  );
}
