import { type ComponentProps, type CSSProperties, useRef } from "react";
import { playTapMark, TapMark } from "../buttons/TapMark";
import { type CardLook, cardLook } from "../cards/cardLook";
import styles from "./ChoiceCard.module.css";

export interface ChoiceCardProps extends CardLook, Omit<ComponentProps<"label">, "onSelect"> {
  isSelected: boolean;
  onSelect: () => void;
  /** The name of a group of which one is chosen. Without it a card is ticked for itself. */
  group?: string | undefined;
  /** How much it shrinks while pressed: 0.1 is a tenth. */
  pressScale?: number;
}

/** A card that can be chosen. The browser's own radio button or check box lies unseen over it. */
export function ChoiceCard(props: ChoiceCardProps) {
  const {
    isSelected,
    onSelect,
    group,
    pressScale = 0,
    "aria-label": label,
    className = "",
    style,
    children,
    ...rest
  } = props;
  const [look, attributes] = cardLook(rest);
  const mark = useRef<HTMLSpanElement>(null);
  return (
    <label
      {...attributes}
      className={`${styles.card} ${className}`}
      style={{ "--pressed": 1 - pressScale, ...look, ...style } as CSSProperties}
      data-selected={isSelected || undefined}
    >
      <input
        type={group ? "radio" : "checkbox"}
        name={group}
        className={styles.input}
        checked={isSelected}
        aria-label={label}
        onChange={onSelect}
        onClick={(event) => playTapMark(mark.current!, event)}
      />
      {children}
      <TapMark ref={mark} />
    </label>
  );
}
