import { type ReactNode, useState } from "react";
import { DurationParts } from "@/text/durations";
import { lookupText } from "@/text/texts";
import { DurationInput } from "../fields/DurationInput";
import { openSheet } from "./openSheet";
import { type SheetAction, SheetActions } from "./SheetActions";
import { SheetError } from "./SheetError";
import { SheetFrame } from "./SheetFrame";
import styles from "./sheetContent.module.css";
import { type Check, useCheckedResult } from "./useCheckedResult";

interface DurationPickerOptions {
  /** A line of text, or an element in its place. */
  title: ReactNode;
  /** Its unit says which fields there are. */
  initial: DurationParts;
  /** The end of the whole, up to which the remaining time is shown. */
  end?: DurationParts;
  check?: Check<DurationParts>;
  /** Stands under the fields, and follows what is typed. */
  footer?: (duration: DurationParts) => ReactNode;
  actions?: readonly SheetAction[];
}

function DurationPickerSheet({ title, initial, end, check, footer, actions }: DurationPickerOptions) {
  const [duration, setDuration] = useState(initial);
  const [error, submit] = useCheckedResult(duration, check);
  const remaining =
    end && DurationParts.ofSeconds(end.totalSeconds - duration.totalSeconds, duration.unit).clockText;
  return (
    <SheetFrame title={title} topActions={actions && <SheetActions actions={actions} />} onConfirm={submit}>
      <div className={styles.content}>
        <DurationInput initial={initial} onChange={setDuration} onSubmit={submit} />
        {footer?.(duration)}
        {error && <SheetError>{error}</SheetError>}
        {remaining && (
          <p className={styles.remaining}>
            {lookupText("timeRemaining")} {remaining}
          </p>
        )}
      </div>
    </SheetFrame>
  );
}

/** Asks for a duration, or for a position in a book that is measured in time. */
export function showDurationPickerSheet(options: DurationPickerOptions): Promise<DurationParts | undefined> {
  return openSheet<DurationParts>(<DurationPickerSheet {...options} />).result;
}
