/*
 * Ties a switch to a title and an optional description, so that a tap on the words toggles it and
 * a screen reader reads them as its name and description.
 */
import { useId } from "react";
import { AnimatedToggleSwitch, type ToggleSwitchProps } from "./AnimatedToggleSwitch";
import styles from "./CheckSwitchRow.module.css";

/**
 * The aria attributes are left out because the row sets them itself, from the ids of its words.
 */
export interface SwitchRowProps extends Omit<ToggleSwitchProps, `aria-${string}`> {
  title: string;
  description?: string;
}

/** A switch beside its words. The whole line answers to a tap. */
export function CheckSwitchRow({ title, description, ...props }: SwitchRowProps) {
  // Differs for each row, so two rows with the same title never point at each other's words.
  const id = useId();
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the switch is its control
    <label className={styles.line}>
      <span className={styles.words}>
        <span id={`${id}title`} className={styles.title}>
          {title}
        </span>
        {description && (
          <span id={`${id}description`} className={styles.description}>
            {description}
          </span>
        )}
      </span>
      <AnimatedToggleSwitch
        {...props}
        aria-labelledby={`${id}title`}
        aria-describedby={description && `${id}description`}
      />
    </label>
  );
}
