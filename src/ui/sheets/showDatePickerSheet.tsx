import { useState } from "react";
import { addDays, startOfDate } from "@/model/calendarDays";
import { DateCalendar } from "../fields/DateCalendar";
import { useOverlay } from "../navigation/useRoute";
import { openSheet } from "./openSheet";
import { SheetFrame } from "./SheetFrame";
import styles from "./sheetContent.module.css";

interface DatePickerOptions {
  title: string;
  message?: string;
  /** Today when there is none. It can be chosen also when it lies outside the range. */
  selected: Date | null;
  /** The range to choose from; about a hundred years back until today when not given. */
  first?: Date;
  last?: Date;
}

function DatePickerSheet(props: DatePickerOptions) {
  const { title, message, first, last = new Date() } = props;
  const selected = props.selected ?? new Date();
  const sheet = useOverlay<Date>();
  const [day, setDay] = useState(startOfDate(selected));
  return (
    <SheetFrame title={title} onConfirm={() => sheet.close(day)}>
      {message && <p className={styles.message}>{message}</p>}
      <div className={styles.content}>
        <DateCalendar
          autoFocus
          selected={day}
          first={first ?? addDays(selected, -36_500)}
          last={last}
          onChange={setDay}
        />
      </div>
    </SheetFrame>
  );
}

/** Lets the reader choose a day. Resolves with its local midnight once it is confirmed. */
export function showDatePickerSheet(options: DatePickerOptions): Promise<Date | undefined> {
  return openSheet<Date>(<DatePickerSheet {...options} />).result;
}
