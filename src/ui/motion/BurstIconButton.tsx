import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import { useRef } from "react";
import { vibrateIfSupported } from "@/platform/vibrate";
import { TapArea } from "../buttons/TapArea";
import { Icon } from "../icons/Icon";
import styles from "./BurstIconButton.module.css";
import { isMotionReduced } from "./isMotionReduced";
import { playBurst } from "./playBurst";

interface BurstIconButtonProps {
  icon: IconDefinition;
  /** What it does, for a screen reader. */
  label: string;
  onTap: () => void;
  /** Whether the next tap is celebrated: giving something is, taking it back is not. */
  bursts?: boolean;
  color?: string;
  /** The ring goes from the first colour to the second. */
  ringColors: [from: string, to: string];
  dotColors: string[];
  /** Whether what it stands for is on. */
  isPressed?: boolean;
}

/** An icon that bursts into a ring and dots when it is tapped. */
export function BurstIconButton(props: BurstIconButtonProps) {
  const { icon, label, onTap, bursts = true, color, ringColors, dotColors, isPressed } = props;
  const stage = useRef<HTMLSpanElement>(null);
  const glyph = useRef<HTMLSpanElement>(null);

  function tap(): void {
    const isBursting = stage.current!.childElementCount > 0;
    if (isBursting) return;
    onTap();
    if (!bursts) return;
    vibrateIfSupported(20);
    if (!isMotionReduced()) playBurst(stage.current!, glyph.current!, ringColors, dotColors);
  }

  return (
    <TapArea
      className={styles.button}
      style={{ color }}
      aria-label={label}
      aria-pressed={isPressed}
      markColor={bursts ? "transparent" : undefined}
      onTap={tap}
    >
      <span ref={stage} className={styles.stage} />
      <span ref={glyph} className={styles.icon}>
        <Icon icon={icon} size={20} />
      </span>
    </TapArea>
  );
}
