import { faHourglassHalf, faXmark } from "@fortawesome/free-solid-svg-icons";
import { formatDurationValue } from "@/text/durations";
import { translate } from "@/text/texts";
import { IconTapButton } from "@/ui/buttons/IconTapButton";
import { TapArea } from "@/ui/buttons/TapArea";
import { Icon } from "@/ui/icons/Icon";
import styles from "./CountdownControl.module.css";

interface CountdownControlProps {
  /** Null without a countdown. */
  secondsLeft: number | null;
  onSet: () => void;
  onRemove: () => void;
}

/** How long the reader still wants to read. */
export function CountdownControl({ secondsLeft, onSet, onRemove }: CountdownControlProps) {
  if (secondsLeft === null) {
    return (
      <TapArea className={styles.control} onTap={onSet}>
        <Icon icon={faHourglassHalf} size={16} />
        {translate("readTimer.countdown.set.title")}
      </TapArea>
    );
  }
  return (
    <div className={styles.control}>
      <Icon icon={faHourglassHalf} size={16} />
      <span className={styles.left} role="timer" dir="ltr">
        {formatDurationValue(secondsLeft, "hms", true)}
      </span>
      <IconTapButton
        icon={faXmark}
        size={16}
        label={translate("readTimer.countdown.remove")}
        className={styles.remove}
        onTap={onRemove}
      />
    </div>
  );
}
