/*
 * Shows a title beside the chosen option and hands taps to `usePickedOption`, without a sheet of
 * its own.
 */
import { faSortDown } from "@fortawesome/free-solid-svg-icons";
import { CardBox } from "../cards/CardBox";
import { Icon } from "../icons/Icon";
import styles from "./OptionRow.module.css";
import { type PickedOptionProps, usePickedOption } from "./usePickedOption";

/** A card with a name and what is chosen for it. */
export function OptionRow(props: PickedOptionProps) {
  // The text follows the hook's index, not `props.selectedIndex`. An index outside the options,
  // such as -1, leaves the value blank.
  const [selected, ask] = usePickedOption(props);
  return (
    <CardBox className={styles.row} radius={8} onTap={ask}>
      <span className={styles.title}>{props.title}</span>
      <span className={styles.value}>{props.options[selected]}</span>
      <Icon className={styles.caret} icon={faSortDown} size={16} />
    </CardBox>
  );
}
