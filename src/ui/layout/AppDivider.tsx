/*
 * Draws a horizontal line with room around it.
 */
import styles from "./AppDivider.module.css";

interface AppDividerProps {
  color?: string;
  /** The room it takes; the line lies in its middle. */
  height?: number;
  thickness?: number;
  startIndent?: number;
  endIndent?: number;
}

export function AppDivider(props: AppDividerProps) {
  // With a height of 17 and a thickness of 1, each margin is 8; a height below the thickness makes
  // the margins negative.
  const { color, height = 1, thickness = 1, startIndent = 0, endIndent = 0 } = props;
  return (
    <hr
      className={styles.line}
      style={{
        background: color,
        blockSize: thickness,
        marginBlock: (height - thickness) / 2,
        marginInline: `${startIndent}px ${endIndent}px`,
      }}
    />
  );
}
