import type { ReactNode } from "react";
import { CheckDot } from "../icons/CheckDot";
import { ChoiceCard } from "./ChoiceCard";
import styles from "./OptionChipGroup.module.css";
import { useChoice } from "./useChoice";

interface OptionChipGroupProps {
  /** What is chosen here, for a screen reader. */
  label: string;
  options: readonly ReactNode[];
  selectedIndexes: readonly number[];
  /** Has all chosen indexes, in their order. Answers `false` to refuse. */
  onChange: (selectedIndexes: number[]) => unknown;
  /** Puts the mark before the words. */
  isCheckFirst?: boolean;
}

/** Chips of which any number can be chosen, also none. */
export function OptionChipGroup(props: OptionChipGroupProps) {
  const { label, options, isCheckFirst } = props;
  const [selected, select] = useChoice<readonly number[]>(props.selectedIndexes, (choice) =>
    props.onChange([...choice]),
  );

  function toggle(index: number): void {
    const others = selected.filter((each) => each !== index);
    select(others.length < selected.length ? others : [...others, index].sort((a, b) => a - b));
  }

  return (
    // biome-ignore lint/a11y/useSemanticElements: a <fieldset> cannot be laid out as chips in every browser
    <div role="group" aria-label={label} className={styles.wrap}>
      {options.map((option, index) => (
        <ChoiceCard
          key={String(index)}
          className={`${styles.chip} ${isCheckFirst ? styles.checkFirst : ""}`}
          isSelected={selected.includes(index)}
          onSelect={() => toggle(index)}
          radius={16}
          pressScale={0.05}
        >
          {option}
          <CheckDot size={16} isMarked={selected.includes(index)} />
        </ChoiceCard>
      ))}
    </div>
  );
}
