import type { CSSProperties, ReactNode } from "react";
import { FloatingConfirmButton } from "../buttons/FloatingConfirmButton";
import { useOverlay } from "../navigation/useRoute";
import styles from "./SheetFrame.module.css";

interface SheetFrameProps {
  children: ReactNode;
  /** A line of text, or an element in its place. */
  title?: ReactNode;
  /** Draws a line under the title. */
  hasDivider?: boolean;
  background?: string;
  /** Shows the confirm button, which calls this. */
  onConfirm?: () => void;
  /** A check mark when not given. */
  confirmLabel?: string;
  confirmColor?: string;
  /** `SheetTopAction`s that float above the sheet; a tap beside them closes it. */
  topActions?: ReactNode;
  /** Space above the title. */
  topGap?: number;
}

/** The frame of every sheet that rises from the bottom edge. It only draws. */
export function SheetFrame(props: SheetFrameProps) {
  const { children, title, hasDivider, background, topActions, topGap = 16 } = props;
  const { onConfirm, confirmLabel, confirmColor } = props;
  const overlay = useOverlay();
  return (
    <div className={styles.sheet} style={{ "--sheet": background } as CSSProperties}>
      {topActions && (
        // biome-ignore lint/a11y/noStaticElementInteractions: the keyboard has Escape
        // biome-ignore lint/a11y/useKeyWithClickEvents: the keyboard has Escape
        <div
          className={styles.topActions}
          onClick={(event) => event.target === event.currentTarget && overlay.goBack()}
        >
          {topActions}
        </div>
      )}
      <section className={styles.panel} style={{ paddingBlockStart: topGap }}>
        {title && (
          <div id={overlay.titleId} className={typeof title === "string" ? styles.title : undefined}>
            {title}
          </div>
        )}
        {hasDivider && <hr className={styles.divider} />}
        <div className={`${topActions ? "" : styles.scrolling} ${onConfirm ? styles.aboveButton : ""}`}>
          {children}
        </div>
        {onConfirm && (
          <div className={styles.confirm}>
            <FloatingConfirmButton onTap={onConfirm} label={confirmLabel} color={confirmColor} />
          </div>
        )}
      </section>
    </div>
  );
}
