import { faArrowDownShortWide } from "@fortawesome/free-solid-svg-icons";
import { TapArea } from "../buttons/TapArea";
import { Icon } from "../icons/Icon";
import styles from "./SortSelector.module.css";
import { type PickedOptionProps, usePickedOption } from "./usePickedOption";

interface SortSelectorProps extends PickedOptionProps {
  className?: string | undefined;
}

/** The order of a list, and the way to another. Takes the colour of the text around it. */
export function SortSelector({ className = "", ...props }: SortSelectorProps) {
  const [selected, ask] = usePickedOption(props);
  return (
    <TapArea
      className={`${styles.selector} ${className}`}
      aria-label={`${props.title}: ${props.options[selected] ?? ""}`}
      onTap={ask}
    >
      <Icon icon={faArrowDownShortWide} size={14} />
      <span className={styles.label}>{props.options[selected]}</span>
    </TapArea>
  );
}
