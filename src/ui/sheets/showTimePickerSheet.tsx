/*
 * Lets a time of day be set on wheels and closes the sheet with a new date at that time. The hour
 * is held as 0 to 23 whichever clock is shown, and the wheels for the hour and the half of the day
 * each replace only their own part of it. Nothing leaves the sheet until it is confirmed.
 */
import { useState } from "react";
import { dayPeriods } from "@/text/dayPeriods";
import { lookupText } from "@/text/texts";
import { useOverlay } from "../navigation/useRoute";
import { numbersTo } from "../pickers/numbersTo";
import { WheelPicker } from "../pickers/WheelPicker";
import { openSheet } from "./openSheet";
import { SheetFrame } from "./SheetFrame";
import styles from "./showTimePickerSheet.module.css";

interface TimePickerOptions {
  title: string;
  /** Its date, seconds and milliseconds are kept. */
  value: Date;
  /** The reader's setting; without it the clock is that of the reader's country. */
  has24Hours: boolean;
}

const HOURS = numbersTo(23, 2);
/**
 * The position equals hour % 12, so midnight and noon, both at 0, read "12".
 */
const HOURS_FROM_NOON = ["12", ...numbersTo(11, 1).slice(1)];
const MINUTES = numbersTo(59, 2);

function TimePickerSheet({ title, value, has24Hours }: TimePickerOptions) {
  const sheet = useOverlay<Date>();
  const [hour, setHour] = useState(value.getHours());
  const [minute, setMinute] = useState(value.getMinutes());
  // Settled once on opening; null stands for the 24-hour clock.
  const [periods] = useState(() => (has24Hours ? null : dayPeriods()));

  function confirm(): void {
    // A copy, because setHours changes the date it is called on and the caller still holds the
    // first one.
    const chosen = new Date(value);
    chosen.setHours(hour, minute);
    sheet.close(chosen);
  }

  // Keeps the hour within its half: 15 turned to the first half gives 3, and 0 turned to the
  // second gives 12.
  const halves = periods && (
    <WheelPicker
      label={periods.names.join(", ")}
      options={periods.names}
      initialIndex={hour < 12 ? 0 : 1}
      onChange={(half) => setHour((now) => (now % 12) + half * 12)}
    />
  );
  return (
    <SheetFrame title={title} onConfirm={confirm}>
      <div className={styles.wheels} dir="ltr">
        {periods?.isFirst && halves}
        <WheelPicker
          label={lookupText("time.hours")}
          options={periods ? HOURS_FROM_NOON : HOURS}
          initialIndex={periods ? hour % 12 : hour}
          onChange={(index) => setHour((now) => (periods ? index + (now < 12 ? 0 : 12) : index))}
        />
        <span className={styles.colon}>:</span>
        <WheelPicker
          label={lookupText("time.minutes")}
          options={MINUTES}
          initialIndex={minute}
          onChange={setMinute}
        />
        {!periods?.isFirst && halves}
      </div>
    </SheetFrame>
  );
}

/** Lets the reader choose a time of day. Resolves with the given value at that time once it is confirmed. */
export function showTimePickerSheet(options: TimePickerOptions): Promise<Date | undefined> {
  return openSheet<Date>(<TimePickerSheet {...options} />).result;
}
