import { faArrowLeft, type IconDefinition } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import { CardBox } from "../cards/CardBox";
import { Icon } from "../icons/Icon";
import { useOverlay } from "../navigation/useRoute";
import styles from "./PopButton.module.css";

interface PopButtonProps {
  /** An arrow back when not given. */
  icon?: IconDefinition;
  /** Stands in the place of the icon. */
  label?: string;
  color?: string;
  background?: string;
  backgroundOpacity?: number;
  /** A round button, as sheets and overlays close with, in place of the tab at the edge of the page. */
  isRound?: boolean;
  /** Runs in place of going back. */
  onTap?: () => void;
  className?: string;
}

/** Leaves the page or overlay that it is on; where there is no way back, it does nothing. */
export function PopButton(props: PopButtonProps) {
  const {
    icon = faArrowLeft,
    label,
    color,
    background,
    backgroundOpacity,
    isRound,
    onTap,
    className = "",
  } = props;
  const route = useOverlay();
  return (
    <CardBox
      className={`${isRound ? styles.round : styles.tab} ${className}`}
      background={background}
      backgroundOpacity={backgroundOpacity}
      aria-label={label ?? translate("navigation.goBack")}
      onTap={() => {
        if (!route.canGoBack) return;
        if (onTap) onTap();
        else route.goBack();
      }}
    >
      <span className={styles.content} style={{ color }}>
        {label ?? <Icon icon={icon} size={24} />}
      </span>
    </CardBox>
  );
}
