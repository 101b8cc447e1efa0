/*
 * Draws a background from its colours as a gradient, or from an image file named by its id when it
 * has none.
 */
import styles from "./ShareBackgroundView.module.css";
import type { ShareBackground } from "./shareBackgrounds";

/** Fills its box with a background. */
export function ShareBackgroundView({ background }: { background: ShareBackground }) {
  // A single colour runs from itself to itself, which gives an even surface.
  const [from, to = from] = background.colors;
  const isDrawn = from === undefined;
  if (isDrawn)
    return (
      <img className={styles.background} src={`images/share/${background.id}.svg`} loading="lazy" alt="" />
    );
  return (
    <span
      className={styles.background}
      style={{ backgroundImage: `linear-gradient(to top right, ${from}, ${to})` }}
    />
  );
}
