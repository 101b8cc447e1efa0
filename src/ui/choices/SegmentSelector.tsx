import { type CSSProperties, type ReactNode, useId } from "react";
import styles from "./SegmentSelector.module.css";
import { useChoice } from "./useChoice";

interface SegmentSelectorProps {
  /** What is chosen here, for a screen reader. */
  label: string;
  options: readonly ReactNode[];
  selectedIndex: number;
  /** Answers `false` to refuse. */
  onSelect: (index: number) => unknown;
}

/** Two or three choices side by side, with a plate that slides under the chosen one. */
export function SegmentSelector({ label, options, selectedIndex, onSelect }: SegmentSelectorProps) {
  const group = useId();
  const [selected, select] = useChoice(selectedIndex, onSelect);
  return (
    <div
      role="radiogroup"
      aria-label={label}
      className={styles.track}
      style={{ "--count": options.length, "--selected": selected } as CSSProperties}
    >
      {selected in options && <span className={styles.plate} />}
      {options.map((option, index) => (
        <label key={String(index)} className={styles.option}>
          <input
            type="radio"
            name={group}
            className={styles.input}
            checked={index === selected}
            onChange={() => select(index)}
          />
          {option}
        </label>
      ))}
    </div>
  );
}
