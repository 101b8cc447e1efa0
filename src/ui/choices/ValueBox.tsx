/*
 * Lays out a value with an optional label above and a footnote below on a card, and leaves taps
 * and look to the props it passes on.
 */
import { faChevronDown, faChevronUp } from "@fortawesome/free-solid-svg-icons";
import type { ComponentProps } from "react";
import { CardBox } from "../cards/CardBox";
import { Icon } from "../icons/Icon";
import styles from "./ValueBox.module.css";

interface ValueBoxProps extends Omit<ComponentProps<typeof CardBox>, "children" | "label"> {
  /**
   * Undefined or empty leaves the label out; the name then has to come from `aria-label`, as in
   * the compact `SpinnerChoiceField`.
   */
  label?: string | undefined;
  value: string;
  /** A remark below the value. */
  footnote?: string | undefined;
}

/** A value that can be changed, under its name, with a chevron for each direction. */
export function ValueBox({ label, value, footnote, className = "", ...card }: ValueBoxProps) {
  // `card` is spread after the defaults, so a caller's radius or padding wins, while `className`
  // comes last and is joined to the box's own.
  return (
    <CardBox
      radius={8}
      padding="8px 16px"
      shadowOpacity={0.05}
      {...card}
      className={`${styles.box} ${className}`}
    >
      <span className={styles.line}>
        <span className={styles.words}>
          {label && <span className={styles.label}>{label}</span>}
          <span className={styles.value}>{value}</span>
        </span>
        <span className={styles.chevrons}>
          <Icon icon={faChevronUp} size={12} />
          <Icon icon={faChevronDown} size={12} />
        </span>
      </span>
      {footnote && <span className={styles.footnote}>{footnote}</span>}
    </CardBox>
  );
}
