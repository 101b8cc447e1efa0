import { type ReactNode, useId } from "react";
import styles from "./OptionTileList.module.css";
import { SelectableCard } from "./SelectableCard";
import { useChoice } from "./useChoice";

interface OptionTileListProps {
  /** What is chosen here, for a screen reader. */
  label: string;
  options: readonly ReactNode[];
  selectedIndex: number;
  /** Answers `false` to refuse. */
  onSelect: (index: number) => unknown;
}

/** Choices that need room, one below the other. */
export function OptionTileList({ label, options, selectedIndex, onSelect }: OptionTileListProps) {
  const group = useId();
  const [selected, select] = useChoice(selectedIndex, onSelect);
  return (
    <div role="radiogroup" aria-label={label} className={styles.list}>
      {options.map((option, index) => (
        <SelectableCard
          key={String(index)}
          group={group}
          isSelected={index === selected}
          onSelect={() => select(index)}
        >
          <span className={styles.option}>{option}</span>
        </SelectableCard>
      ))}
    </div>
  );
}
