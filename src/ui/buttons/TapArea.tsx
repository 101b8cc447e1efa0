import { type ComponentProps, type CSSProperties, type MouseEvent, useRef } from "react";
import styles from "./TapArea.module.css";
import { playTapMark, TapMark } from "./TapMark";

interface TapAreaProps extends Omit<ComponentProps<"button">, "onClick"> {
  onTap: (event: MouseEvent<HTMLButtonElement>) => void;
  /** How much it shrinks while pressed: 0.1 is a tenth. */
  pressScale?: number;
  /** Colour of the mark that spreads from the finger. */
  markColor?: string;
}

/** A plain button without a look of its own. */
export function TapArea(props: TapAreaProps) {
  const { onTap, pressScale = 0, markColor, className = "", style, children, ...attributes } = props;
  const mark = useRef<HTMLSpanElement>(null);
  return (
    <button
      type="button"
      {...attributes}
      className={`${styles.area} ${className}`}
      style={{ "--pressed": 1 - pressScale, ...style } as CSSProperties}
      onClick={(event) => {
        playTapMark(mark.current!, event);
        onTap(event);
      }}
    >
      {children}
      <TapMark ref={mark} color={markColor} />
    </button>
  );
}
