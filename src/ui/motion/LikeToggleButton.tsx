/*
 * Shows a filled or an outlined heart according to `isLiked`, and at a tap hands the opposite
 * value to the parent. It holds no state, so the heart changes only once the parent passes the new
 * value back. Only a tap that gives the like bursts; one that takes it back does not.
 */
import { faHeart as faHeartOutline } from "@fortawesome/free-regular-svg-icons";
import { faHeart } from "@fortawesome/free-solid-svg-icons";
import { BurstIconButton } from "./BurstIconButton";

const AMBER = "#ffc107";
const DEEP_ORANGE = "#ff5722";

interface LikeToggleButtonProps {
  isLiked: boolean;
  onChange: (isLiked: boolean) => void;
  label: string;
}

export function LikeToggleButton({ isLiked, onChange, label }: LikeToggleButtonProps) {
  return (
    <BurstIconButton
      icon={isLiked ? faHeart : faHeartOutline}
      label={label}
      color={isLiked ? "#f44336" : "var(--text-faint)"}
      ringColors={[DEEP_ORANGE, AMBER]}
      dotColors={[AMBER, "#ff9800", DEEP_ORANGE, "#f44336"]}
      bursts={!isLiked}
      isPressed={isLiked}
      onTap={() => onChange(!isLiked)}
    />
  );
}
