import { faCheck, faXmark, type IconDefinition } from "@fortawesome/free-solid-svg-icons";
import { type AriaAttributes, type CSSProperties, useRef, useState } from "react";
import { Icon } from "../icons/Icon";
import styles from "./AnimatedToggleSwitch.module.css";
import { useChoice } from "./useChoice";

export interface ToggleSwitchProps
  extends Pick<AriaAttributes, "aria-label" | "aria-labelledby" | "aria-describedby"> {
  value: boolean;
  /** Answers `false`, now or later, to refuse: the switch then goes back. */
  onToggle: (value: boolean) => unknown;
  onIcon?: IconDefinition;
  offIcon?: IconDefinition;
  /** The theme's main colour when not given. */
  onColor?: string;
  /** How long a switch that is on rests before it first slides there, in milliseconds. */
  startDelay?: number;
}

/** A switch without words: `CheckSwitchRow` has them. */
export function AnimatedToggleSwitch(props: ToggleSwitchProps) {
  const { value, onToggle, onIcon = faCheck, offIcon = faXmark, onColor, startDelay = 0, ...aria } = props;
  const thumb = useRef<HTMLSpanElement>(null);
  const [startsOn] = useState(value);
  const [isOn, choose, isPending] = useChoice(value, onToggle);

  function toggle(): void {
    const isMoving = thumb.current!.getAnimations().length > 0;
    if (!isMoving && !isPending) choose(!isOn);
  }

  return (
    <span
      className={`${styles.track} ${startsOn ? styles.startsOn : ""}`}
      style={{ "--on": onColor, "--delay": `${startDelay}ms` } as CSSProperties}
      data-on={isOn || undefined}
    >
      <input
        {...aria}
        type="checkbox"
        role="switch"
        aria-checked={isOn}
        className={styles.input}
        checked={isOn}
        onChange={toggle}
      />
      <span ref={thumb} className={styles.thumb}>
        <Icon className={styles.onIcon} icon={onIcon} size={14} />
        <Icon className={styles.offIcon} icon={offIcon} size={14} />
      </span>
    </span>
  );
}
