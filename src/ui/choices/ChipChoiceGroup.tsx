import { type ReactNode, useId } from "react";
import { CardBox } from "../cards/CardBox";
import styles from "./ChipChoiceGroup.module.css";
import { ChoiceCard } from "./ChoiceCard";
import { useChoice } from "./useChoice";

interface ChipChoiceGroupProps {
  /** What is chosen here, for a screen reader. */
  label: string;
  options: readonly ReactNode[];
  /** -1 for none. */
  selectedIndex: number;
  /** Answers `false` to refuse. */
  onSelect: (index: number) => unknown;
  /** Keeps the chips in one row, which then scrolls. */
  isOneRow?: boolean;
  rowGap?: number;
  radius?: number;
  /** Of the chosen chip; the theme's main colour when not given. */
  chosenColor?: string;
  color?: string;
}

/** All choices at one glance, one of them chosen. */
export function ChipChoiceGroup(props: ChipChoiceGroupProps) {
  const { label, options, isOneRow, rowGap = 8, radius = 32, chosenColor = "var(--primary)", color } = props;
  const group = useId();
  const [selected, select] = useChoice(props.selectedIndex, props.onSelect);
  return (
    <div
      role="radiogroup"
      aria-label={label}
      className={isOneRow ? styles.row : styles.wrap}
      style={{ rowGap }}
    >
      {options.map((option, index) => (
        <ChoiceCard
          key={String(index)}
          className={styles.chip}
          group={group}
          isSelected={index === selected}
          onSelect={() => select(index)}
          radius={radius}
          background={index === selected ? chosenColor : color}
          pressScale={0.05}
        >
          {option}
        </ChoiceCard>
      ))}
    </div>
  );
}

interface ChoiceChipsViewProps {
  options: readonly ReactNode[];
  selectedIndex: number;
}

/** The same chips where they are only looked at. */
export function ChoiceChipsView({ options, selectedIndex }: ChoiceChipsViewProps) {
  return (
    <div className={styles.wrap}>
      {options.map((option, index) => (
        <CardBox
          key={String(index)}
          className={styles.chip}
          aria-current={index === selectedIndex || undefined}
          data-selected={index === selectedIndex || undefined}
          radius={32}
          background={index === selectedIndex ? "var(--primary)" : undefined}
        >
          {option}
        </CardBox>
      ))}
    </div>
  );
}
