import { lookupText } from "@/text/texts";
import { AppDivider } from "../layout/AppDivider";
import styles from "./ChoiceChipsWithAll.module.css";
import { OptionChipGroup } from "./OptionChipGroup";

interface ChoiceChipsWithAllProps {
  /** What is chosen here, for a screen reader. */
  label: string;
  options: readonly string[];
  selectedIndexes: readonly number[];
  /** Has all chosen indexes, in their order. */
  onChange: (selectedIndexes: number[]) => void;
}

/** Chips of which any number can be chosen, and one more that chooses all or none. */
export function ChoiceChipsWithAll(props: ChoiceChipsWithAllProps) {
  const { label, options, selectedIndexes, onChange } = props;
  const isAll = selectedIndexes.length === options.length;
  return (
    <div className={styles.group}>
      <OptionChipGroup
        label={label}
        options={options}
        selectedIndexes={selectedIndexes}
        onChange={onChange}
      />
      <AppDivider color="var(--line)" />
      <OptionChipGroup
        label={label}
        options={[lookupText("all")]}
        selectedIndexes={isAll ? [0] : []}
        onChange={() => onChange(isAll ? [] : options.map((_, index) => index))}
      />
    </div>
  );
}
