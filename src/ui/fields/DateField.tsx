import { faXmark } from "@fortawesome/free-solid-svg-icons";
import type { CSSProperties } from "react";
import { formatUserDate } from "@/text/dates";
import { lookupText } from "@/text/texts";
import { IconTapButton } from "../buttons/IconTapButton";
import { TapArea } from "../buttons/TapArea";
import { useChoice } from "../choices/useChoice";
import { showDatePickerSheet } from "../sheets/showDatePickerSheet";
import styles from "./DateField.module.css";

interface DateFieldProps {
  label: string;
  value: Date | null;
  /** The reader's date format, one of the stored patterns. */
  pattern: string;
  /** Has local midnight of the new day, or null once it was cleared. Answers `false` to refuse. */
  onChange: (date: Date | null) => unknown;
  isClearable?: boolean;
  /** The range to choose from; about a hundred years back until today when not given. */
  first?: Date;
  last?: Date;
  bandColor?: string;
}

/** A date under its name, on the same band as typed text. A tap opens a calendar. */
export function DateField(props: DateFieldProps) {
  const { label, pattern, isClearable, first, last, bandColor = "var(--line)" } = props;
  const [date, choose] = useChoice(props.value, props.onChange);

  async function pick(): Promise<void> {
    const day = await showDatePickerSheet({ title: label, selected: date, first, last });
    if (day) await choose(day);
  }

  return (
    <div className={styles.field}>
      <TapArea className={styles.area} onTap={pick}>
        <span className={styles.label}>{label}</span>
        <span className={styles.date} style={{ "--band": bandColor } as CSSProperties}>
          {formatUserDate(date, pattern, "")}
        </span>
      </TapArea>
      {isClearable && date && (
        <IconTapButton
          className={styles.clear}
          icon={faXmark}
          label={`${lookupText("clear")}: ${label}`}
          size={16}
          color="var(--text-faint)"
          onTap={() => choose(null)}
        />
      )}
    </div>
  );
}
