/*
 * Renders a list of actions next to a toggle whose state decides whether the row is open. The
 * state reaches the style sheet as `data-open` and a screen reader as `aria-expanded`. The toggle
 * waits for its icons to finish moving, while choosing an action folds the row in any case.
 */
import { faEllipsisVertical, faXmark, type IconDefinition } from "@fortawesome/free-solid-svg-icons";
import { type CSSProperties, useRef, useState } from "react";
import { IconTapButton } from "../buttons/IconTapButton";
import { TapArea } from "../buttons/TapArea";
import { Icon } from "../icons/Icon";
import styles from "./ExpandingActionRow.module.css";

interface ExpandingActionRowProps {
  /** What the actions are for, for a screen reader. */
  label: string;
  /**
   * The label doubles as the React key, so two actions of one row must not share it. Of three
   * actions, the first gets 3 as `--places` and the last gets 1: its distance from the toggle,
   * counted in places.
   */
  actions: { icon: IconDefinition; label: string; onTap: () => void }[];
  color?: string;
  toggleColor?: string;
}

/** A button out of which a row of actions unfolds. Choosing one folds them up again. */
export function ExpandingActionRow({
  label,
  actions,
  color = "white",
  toggleColor,
}: ExpandingActionRowProps) {
  const [isOpen, setOpen] = useState(false);
  const glyphs = useRef<HTMLSpanElement>(null);

  function toggle(): void {
    // Looks at the icons inside the span too, since `subtree` includes the animations of
    // descendants. A tap during the turn is dropped, not kept for later.
    const isTurning = glyphs.current!.getAnimations({ subtree: true }).length > 0;
    if (!isTurning) setOpen(!isOpen);
  }

  return (
    <div className={styles.row} data-open={isOpen}>
      {actions.map((action, index) => (
        <span
          key={action.label}
          className={styles.action}
          style={{ "--places": actions.length - index } as CSSProperties}
        >
          <IconTapButton
            icon={action.icon}
            label={action.label}
            color={color}
            padding={8}
            onTap={() => {
              // Sets the state directly instead of calling `toggle`, so the row folds even while
              // the icons are still turning.
              setOpen(false);
              action.onTap();
            }}
          />
        </span>
      ))}
      <TapArea
        className={styles.toggle}
        style={{ color: toggleColor }}
        aria-label={label}
        aria-expanded={isOpen}
        onTap={toggle}
      >
        <span ref={glyphs} className={styles.glyphs}>
          <Icon className={styles.more} icon={faEllipsisVertical} size={20} />
          <Icon className={styles.less} icon={faXmark} size={20} />
        </span>
      </TapArea>
    </div>
  );
}
