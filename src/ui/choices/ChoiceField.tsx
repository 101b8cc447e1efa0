/*
 * Shows a question with its present answer and, on a tap, opens a sheet that lists the options.
 * `usePickedOption` supplies both the index to show and the tap handler.
 */
import { faChevronDown } from "@fortawesome/free-solid-svg-icons";
import { CardBox } from "../cards/CardBox";
import { Icon } from "../icons/Icon";
import { showListPickerSheet } from "../sheets/showListPickerSheet";
import styles from "./ChoiceField.module.css";
import { type PickedOptionProps, usePickedOption } from "./usePickedOption";

/**
 * The position of an option becomes its value, in the same numbering as `selected`: "Keep mine"
 * gets 0, "Take the new one" gets 1.
 */
const showSheet = ({
  title,
  options,
  selected,
}: {
  title: string;
  options: readonly string[];
  selected: number;
}) => showListPickerSheet({ title, selected, options: options.map((title, value) => ({ title, value })) });

/** A card with a question above its answer, for options in longer words. */
export function ChoiceField(props: PickedOptionProps) {
  const [selected, ask] = usePickedOption(props, { showSheet });
  return (
    <CardBox className={styles.field} radius={8} padding={16} shadowOpacity={0.05} onTap={ask}>
      <span className={styles.words}>
        <span className={styles.title}>{props.title}</span>
        <span className={styles.value}>{props.options[selected]}</span>
      </span>
      <Icon className={styles.chevron} icon={faChevronDown} size={16} />
    </CardBox>
  );
}
