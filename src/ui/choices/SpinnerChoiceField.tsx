import type { CardLook } from "../cards/cardLook";
import { type PickedOptionProps, usePickedOption } from "./usePickedOption";
import { ValueBox } from "./ValueBox";
import styles from "./ValueBox.module.css";

interface SpinnerChoiceFieldProps extends PickedOptionProps, CardLook {
  /** Only as wide as its value, and without its title. */
  isCompact?: boolean;
  footnote?: string;
}

/** The one of some options that is chosen; a tap shows the others. */
export function SpinnerChoiceField(props: SpinnerChoiceFieldProps) {
  const { title, options, selectedIndex, onSelect, isCompact, ...look } = props;
  const [selected, ask] = usePickedOption({ title, options, selectedIndex, onSelect }, { reportsSame: true });
  const value = options[selected] ?? "";
  return (
    <ValueBox
      {...look}
      className={isCompact ? styles.compact : undefined}
      aria-label={isCompact ? `${title} ${value}` : undefined}
      label={isCompact ? undefined : title}
      value={value}
      onTap={ask}
    />
  );
}
