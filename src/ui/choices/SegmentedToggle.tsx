import { type ReactNode, useId } from "react";
import { ChoiceCard } from "./ChoiceCard";
import styles from "./SegmentedToggle.module.css";
import { useChoice } from "./useChoice";

interface SegmentedToggleProps {
  /** What is chosen here, for a screen reader. */
  label: string;
  options: readonly ReactNode[];
  selectedIndex: number;
  /** Answers `false` to refuse. */
  onSelect: (index: number) => unknown;
}

/** A few short choices or signs in joined boxes. */
export function SegmentedToggle({ label, options, selectedIndex, onSelect }: SegmentedToggleProps) {
  const group = useId();
  const [selected, select] = useChoice(selectedIndex, onSelect);
  return (
    <div role="radiogroup" aria-label={label} className={styles.row}>
      {options.map((option, index) => (
        <ChoiceCard
          key={String(index)}
          className={styles.segment}
          group={group}
          isSelected={index === selected}
          onSelect={() => select(index)}
          background={index === selected ? "var(--primary)" : undefined}
          pressScale={0.1}
        >
          {option}
        </ChoiceCard>
      ))}
    </div>
  );
}
