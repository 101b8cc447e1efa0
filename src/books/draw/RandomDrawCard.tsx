/*
 * Shows a box with a title, a message and a small fan of card backs, and opens the draw on a tap.
 * Without a collection key the draw covers all waiting books.
 */
import { translate } from "@/text/texts";
import { CardBox } from "@/ui/cards/CardBox";
import { CardBack } from "./CardBack";
import { openRandomDraw } from "./openRandomDraw";
import styles from "./RandomDrawCard.module.css";

/** Leads to the draw, above lists of books that wait for their reader. */
export function RandomDrawCard({ collectionKey }: { collectionKey?: string }) {
  // The sides -1, 0 and 1 turn the three backs by -15, 0 and 15 degrees and shift them by -10, 0
  // and 10 pixels.
  return (
    <CardBox className={styles.card} radius={8} onTap={() => openRandomDraw(collectionKey)}>
      <p className={styles.title}>{translate("books.randomDraw.title")}</p>
      <p className={styles.message}>{translate("books.randomDraw.message")}</p>
      <span className={styles.fan} aria-hidden="true">
        {[-1, 0, 1].map((side) => (
          <span key={side} style={{ rotate: `${15 * side}deg`, translate: `${10 * side}px` }}>
            <CardBack />
          </span>
        ))}
      </span>
    </CardBox>
  );
}
