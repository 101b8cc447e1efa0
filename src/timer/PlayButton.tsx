import { faPause, faPlay } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { Icon } from "@/ui/icons/Icon";
import styles from "./PlayButton.module.css";

interface PlayButtonProps {
  isPlaying: boolean;
  /** What is left of the countdown, from 0 to 1. */
  share?: number;
  onTap: () => void;
}

/** Starts and pauses the timer, in a ring that empties with the countdown. */
export function PlayButton({ isPlaying, share, onTap }: PlayButtonProps) {
  return (
    <div className={styles.frame}>
      <svg className={styles.ring} viewBox="-80 -80 160 160" aria-hidden="true">
        <circle r="77" className={styles.track} />
        <circle
          r="77"
          className={styles.left}
          pathLength="1"
          data-counting={share !== undefined || undefined}
          strokeDashoffset={(share ?? 1) - 1}
        />
      </svg>
      <TapArea
        className={styles.button}
        pressScale={0.04}
        aria-label={translate(isPlaying ? "readTimer.pause" : "readTimer.play")}
        onTap={onTap}
      >
        <Icon icon={isPlaying ? faPause : faPlay} size={44} />
      </TapArea>
    </div>
  );
}
