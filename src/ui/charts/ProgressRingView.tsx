import { formatPercentValue } from "@/text/progress";
import styles from "./ProgressRingView.module.css";
import { RisingArc } from "./RisingArc";

interface ProgressRingStyle {
  size: number;
  textColor?: string;
  trackColor?: string;
  progressColor?: string;
  trackWidth?: number;
  progressWidth?: number;
  /** How long it takes to fill, in milliseconds; without it the ring is full at once. */
  duration?: number;
}

/** Many languages put a blank or marks of direction around the sign, which take little room or none. */
const lettersOf = (text: string) => text.replace(/[\s\p{Cf}]/gu, "").length;

const clamp = (share: number) => Math.min(Math.max(share, 0), 1);

/**
 * A ring that fills from the top, around its percentage. More than the whole is said, but not drawn. Without a progress
 * (null) it stays empty and says nothing.
 */
export function ProgressRingView({ progress, ...look }: ProgressRingStyle & { progress: number | null }) {
  const {
    size,
    textColor,
    trackColor,
    progressColor,
    trackWidth = 3,
    progressWidth = 6,
    duration = 0,
  } = look;
  const share = Number.isFinite(progress) ? progress! : 0;
  const text = progress === null ? "" : formatPercentValue(share * 100, false);
  const middle = size / 2;
  const trackRadius = Math.max(middle + trackWidth / 2 - progressWidth, 0);
  return (
    <svg
      width={size}
      height={size}
      viewBox={`${-middle} ${-middle} ${size} ${size}`}
      className={styles.ring}
      role={text ? "img" : "presentation"}
      aria-label={text || undefined}
    >
      <circle r={trackRadius} className={styles.track} stroke={trackColor} strokeWidth={trackWidth} />
      <RisingArc
        filled={clamp(share)}
        r={Math.max(middle - progressWidth / 2, 0)}
        className={styles.progress}
        stroke={progressColor}
        strokeWidth={progressWidth}
        style={{ transitionDuration: `${duration}ms` }}
        transform="rotate(-90)"
      />
      {text && (
        <text fontSize={(2 * trackRadius) / lettersOf(text)} fill={textColor}>
          {text}
        </text>
      )}
    </svg>
  );
}
