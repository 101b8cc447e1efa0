import { type ReactNode, useState } from "react";
import type { DurationParts } from "@/text/durations";
import { DurationInput } from "../fields/DurationInput";
import { openSheet } from "./openSheet";
import { type SheetAction, SheetActions } from "./SheetActions";
import { SheetError } from "./SheetError";
import { SheetFrame } from "./SheetFrame";
import styles from "./showDurationListSheet.module.css";
import { type Check, useCheckedResult } from "./useCheckedResult";

interface DurationListOptions {
  title: string;
  entries: readonly { label: string; initial: DurationParts }[];
  check?: Check<DurationParts[]>;
  /** Stands under each entry, and follows what is typed there. */
  footer?: (duration: DurationParts) => ReactNode;
  actions?: readonly SheetAction[];
}

function DurationListSheet({ title, entries, check, footer, actions }: DurationListOptions) {
  const [durations, setDurations] = useState(entries.map((entry) => entry.initial));
  const [error, submit] = useCheckedResult(durations, check);
  return (
    <SheetFrame title={title} topActions={actions && <SheetActions actions={actions} />} onConfirm={submit}>
      <div className={styles.entries}>
        {entries.map(({ label, initial }, index) => (
          <fieldset key={label} className={styles.entry} aria-label={label}>
            <p className={styles.label}>{label}</p>
            <DurationInput
              initial={initial}
              onChange={(duration) => setDurations(durations.with(index, duration))}
              onSubmit={submit}
            />
            {footer?.(durations[index]!)}
          </fieldset>
        ))}
        {error && <SheetError>{error}</SheetError>}
      </div>
    </SheetFrame>
  );
}

/** Asks for several durations, such as a range of time in an audiobook. */
export function showDurationListSheet(options: DurationListOptions): Promise<DurationParts[] | undefined> {
  return openSheet<DurationParts[]>(<DurationListSheet {...options} />).result;
}
