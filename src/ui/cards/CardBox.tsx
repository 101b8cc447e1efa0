import { type CSSProperties, type HTMLAttributes, type KeyboardEvent, type Ref, useRef } from "react";
import { TapArea } from "../buttons/TapArea";
import { playTapMark, TapMark } from "../buttons/TapMark";
import styles from "./CardBox.module.css";
import { type CardLook, cardLook } from "./cardLook";

interface CardBoxProps extends CardLook, HTMLAttributes<HTMLDivElement> {
  /** Makes the whole card a button. */
  onTap?: () => void;
  /**
   * For a card that holds buttons of its own: what a tap on the card does, in words.
   * They stay usable, and the card is a button of that name beneath them.
   */
  label?: string;
  /** How much the card shrinks while pressed: 0.1 is a tenth. */
  pressScale?: number;
  /** Colour of the mark that spreads from the finger. */
  markColor?: string;
  ref?: Ref<HTMLDivElement>;
}

function clickByKey(event: KeyboardEvent<HTMLElement>): void {
  if (event.target !== event.currentTarget || (event.key !== "Enter" && event.key !== " ")) return;
  event.preventDefault();
  if (!event.repeat) event.currentTarget.click();
}

/** The box that most of the app is made of. Margin, border and inner layout come from `className`. */
export function CardBox(props: CardBoxProps) {
  const { onTap, label, pressScale = 0, markColor, className = "", style, children, ...rest } = props;
  const [look, attributes] = cardLook(rest);
  const mark = useRef<HTMLSpanElement>(null);
  const box = {
    ...attributes,
    className: `${styles.card} ${className}`,
    style: { "--pressed": 1 - pressScale, ...look, ...style } as CSSProperties,
  };

  if (!onTap) return <div {...box}>{children}</div>;
  if (label) {
    return (
      <div {...box}>
        <TapArea className={styles.beneath} aria-label={label} onTap={onTap} markColor={markColor} />
        {children}
      </div>
    );
  }
  return (
    // biome-ignore lint/a11y/useSemanticElements: a <button> never fills its line, as a box has to
    <div
      {...box}
      role="button"
      tabIndex={0}
      data-tappable
      onKeyDown={clickByKey}
      onClick={(event) => {
        playTapMark(mark.current!, event);
        onTap();
      }}
    >
      {children}
      <TapMark ref={mark} color={markColor} />
    </div>
  );
}
