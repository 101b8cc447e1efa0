import { type CSSProperties, type HTMLAttributes, type KeyboardEvent, type Ref, useRef } from "react";
import { TapArea } from "../buttons/TapArea";
import { playTapMark, TapMark } from "../buttons/TapMark";
import { useLongPress } from "../buttons/useLongPress";
import styles from "./CardBox.module.css";
import { type CardLook, cardLook } from "./cardLook";

interface CardBoxProps extends CardLook, HTMLAttributes<HTMLDivElement> {
  /** Makes the whole card a button. */
  onTap?: () => void;
  /** For a card with a tap. Also answers to a right click and to the menu key. */
  onLongPress?: () => void;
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
  const {
    onTap,
    onLongPress,
    label,
    pressScale = 0,
    markColor,
    className = "",
    style,
    children,
    ...rest
  } = props;
  const [look, attributes] = cardLook(rest);
  const mark = useRef<HTMLSpanElement>(null);
  const longPress = useLongPress(onLongPress);
  const box = {
    ...attributes,
    className: `${styles.card} ${className}`,
    style: { "--pressed": 1 - pressScale, ...look, ...style } as CSSProperties,
  };

  if (!onTap) return <div {...box}>{children}</div>;
  if (label) {
    const { "aria-pressed": isPressed, ...ofBox } = box;
    const ofButton = { "aria-label": label, "aria-pressed": isPressed, onTap, markColor };
    return (
      <div {...ofBox} {...longPress}>
        <TapArea className={styles.beneath} {...ofButton} />
        {children}
      </div>
    );
  }
  return (
    // biome-ignore lint/a11y/useSemanticElements: a <button> never fills its line, as a box has to
    <div
      role="button"
      tabIndex={0}
      data-tappable
      {...box}
      {...longPress}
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
