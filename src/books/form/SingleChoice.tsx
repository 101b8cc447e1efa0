import { useSettings } from "@/state/useSettings";
import { ChipChoiceGroup } from "@/ui/choices/ChipChoiceGroup";
import { SpinnerChoiceField } from "@/ui/choices/SpinnerChoiceField";
import type { PickedOptionProps } from "@/ui/choices/usePickedOption";
import styles from "./SingleChoice.module.css";

interface SingleChoiceProps<T> extends Pick<PickedOptionProps, "title"> {
  options: readonly T[];
  labelOf: (option: T) => string;
  selected: T;
  onSelect: (option: T) => void;
  /** Of the drop-down; the corners of neighbours that belong together are square. */
  radius?: string;
}

/** One of a few options, as the reader wants such choices in forms: behind a field, or all at one glance. */
export function SingleChoice<T>(props: SingleChoiceProps<T>) {
  const { title, options, labelOf, selected, onSelect, radius } = props;
  const choice = {
    options: options.map(labelOf),
    selectedIndex: options.indexOf(selected),
    onSelect: (index: number) => onSelect(options[index]!),
  };
  if (useSettings().singleSelectUiStyle === "spinner") {
    return <SpinnerChoiceField title={title} radius={radius} {...choice} />;
  }
  return (
    <div>
      <p className={styles.title}>{title}</p>
      <ChipChoiceGroup label={title} {...choice} />
    </div>
  );
}
