import { type CSSProperties, type ReactNode, useId } from "react";
import { FloatingConfirmButton } from "../buttons/FloatingConfirmButton";
import styles from "./SheetFrame.module.css";

interface SheetFrameProps {
  children: ReactNode;
  /** A line of text, or an element in its place. */
  title?: ReactNode;
  /** Draws a line under the title. */
  hasDivider?: boolean;
  background?: string;
  /** Shows the confirm button, which calls this. */
  onConfirm?: (() => void) | undefined;
  confirmColor?: string;
  /** `SheetTopAction`s that float above the sheet; a tap beside them closes it. */
  topActions?: ReactNode;
  onClose?: () => void;
  /** Space above the title. */
  topGap?: number;
}

/** The frame of every sheet that rises from the bottom edge. It only draws. */
export function SheetFrame(props: SheetFrameProps) {
  const {
    children,
    title,
    hasDivider,
    background,
    onConfirm,
    confirmColor,
    topActions,
    onClose,
    topGap = 16,
  } = props;
  const titleId = useId();
  return (
    <div className={styles.sheet} style={{ "--sheet": background } as CSSProperties}>
      {topActions && (
        // biome-ignore lint/a11y/noStaticElementInteractions: keys and screen readers close the sheet like any other
        <div
          className={styles.topActions}
          onClick={(event) => event.target === event.currentTarget && onClose?.()}
          onKeyDown={undefined}
        >
          {topActions}
        </div>
      )}
      <section
        className={styles.panel}
        aria-labelledby={title ? titleId : undefined}
        style={{ paddingBlockStart: topGap }}
      >
        {title && (
          <div id={titleId} className={typeof title === "string" ? styles.title : undefined}>
            {title}
          </div>
        )}
        {hasDivider && <hr className={styles.divider} />}
        <div className={`${topActions ? "" : styles.scrolling} ${onConfirm ? styles.aboveButton : ""}`}>
          {children}
        </div>
        {onConfirm && (
          <div className={styles.confirm}>
            <FloatingConfirmButton onTap={onConfirm} color={confirmColor} />
          </div>
        )}
      </section>
    </div>
  );
}
