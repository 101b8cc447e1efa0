import type { ReactNode } from "react";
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
  /** What the chosen option asks for, in a panel that belongs to it. */
  children?: ReactNode;
}

/** One of a few options, as the reader wants such choices in forms: behind a field, or all at one glance. */
export function SingleChoice<T>(props: SingleChoiceProps<T>) {
  const { title, options, labelOf, selected, onSelect, children } = props;
  const { radius = children ? "8px 8px 0 0" : "8px" } = props;
  const choice = {
    options: options.map(labelOf),
    selectedIndex: options.indexOf(selected),
    onSelect: (index: number) => onSelect(options[index]!),
  };
  const isSpinner = useSettings().singleSelectUiStyle === "spinner";
  return (
    <div>
      {isSpinner ? (
        <SpinnerChoiceField title={title} radius={radius} {...choice} />
      ) : (
        <>
          <p className={styles.title}>{title}</p>
          <ChipChoiceGroup label={title} {...choice} />
        </>
      )}
      {children && (
        <div className={styles.details} data-attached={isSpinner}>
          {children}
        </div>
      )}
    </div>
  );
}
