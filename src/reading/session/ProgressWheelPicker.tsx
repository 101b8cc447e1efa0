import { type ReactNode, useMemo, useRef, useState } from "react";
import { formatPercent } from "@/model/books/readingProgress";
import { DurationParts } from "@/text/durations";
import { decimalSign, formatNumberGrouped, numberFormatWithFallback, withPercentSign } from "@/text/numbers";
import { formatProgressValue } from "@/text/progress";
import { lookupText, translate } from "@/text/texts";
import { numbersTo } from "@/ui/pickers/numbersTo";
import { WheelPicker } from "@/ui/pickers/WheelPicker";
import type { ReadingPlace } from "./addSession";
import styles from "./ProgressWheelPicker.module.css";

interface ProgressWheelPickerProps {
  /** Unit and total of the book, and the position that the wheels start with. */
  place: ReadingPlace;
  /** Percentages with two decimals. */
  withDecimals: boolean;
  onChange: (page: number) => void;
}

interface Wheel {
  label: string;
  /** How much one row counts. */
  step: number;
  options: readonly string[];
}

/** A position in a book, on wheels that the finger turns. */
export function ProgressWheelPicker({ place, withDecimals, onChange }: ProgressWheelPickerProps) {
  const wheels = useMemo(() => wheelsOf(place, withDecimals), [place, withDecimals]);
  const [rows, setRows] = useState(() => rowsOf(place.page, wheels));
  // One wheel may still run while the next is turned: both tell of it before the other's row is drawn.
  const latest = useRef(rows);

  function turn(wheel: number, row: number): void {
    latest.current = latest.current.with(wheel, row);
    setRows(latest.current);
    onChange(pageOf(latest.current, wheels));
  }

  const sign = place.pageType === "TIME" ? ":" : decimalSign();
  return (
    <>
      <div className={styles.wheels} dir="ltr">
        {wheels.flatMap(({ label, options }, index): ReactNode[] => [
          index > 0 && (
            <span key={`${label} sign`} className={styles.sign}>
              {sign}
            </span>
          ),
          <WheelPicker
            key={label}
            label={label}
            options={options}
            initialIndex={rows[index]!}
            onChange={(row) => turn(index, row)}
          />,
        ])}
      </div>
      {place.pageType === "TIME" && <RemainingTime seconds={place.totalPage - pageOf(rows, wheels)} />}
    </>
  );
}

function RemainingTime({ seconds }: { seconds: number }) {
  const time = formatProgressValue("TIME", Math.max(seconds, 0), false);
  return (
    <p className={styles.remaining}>
      {lookupText("timeRemaining")} {time}
    </p>
  );
}

function wheelsOf({ pageType, totalPage }: ReadingPlace, withDecimals: boolean): Wheel[] {
  const title = translate("page.curPageChangeTitle");
  switch (pageType) {
    case "TIME":
      return [
        {
          label: lookupText("time.hours"),
          step: 3600,
          options: numbersTo(DurationParts.ofSeconds(totalPage, "hms").hours, 1),
        },
        { label: lookupText("time.minutes"), step: 60, options: numbersTo(59, 2) },
        { label: lookupText("time.seconds"), step: 1, options: numbersTo(59, 2) },
      ];
    case "PERCENT": {
      const whole = { label: title, step: 1, options: numbersTo(100, 1) };
      if (!withDecimals) return [whole];
      return [whole, { label: translate("page.hundredths"), step: 0.01, options: numbersTo(99, 2) }];
    }
    default: {
      const percent = numberFormatWithFallback("0.0");
      // Looking up the text for each page of a thick book would take longer than all the rest.
      const zero = formatProgressValue(pageType, 0, false);
      const position = (page: number) => zero.replace(formatNumberGrouped(0), formatNumberGrouped(page));
      const row = (_: unknown, page: number) =>
        `${position(page)} (${withPercentSign(percent.format(formatPercent(page, totalPage)))})`;
      return [{ label: title, step: 1, options: Array.from({ length: Math.trunc(totalPage) + 1 }, row) }];
    }
  }
}

/** The row of each wheel for a position. Counted in hundredths, which are whole where a percentage is none. */
function rowsOf(page: number, wheels: readonly Wheel[]): number[] {
  let rest = Math.round(page * 100);
  return wheels.map(({ step, options }) => {
    const size = Math.round(step * 100);
    const row = Math.min(Math.floor(rest / size), options.length - 1);
    rest -= row * size;
    return row;
  });
}

function pageOf(rows: readonly number[], wheels: readonly Wheel[]): number {
  return rows.reduce((sum, row, index) => sum + row * Math.round(wheels[index]!.step * 100), 0) / 100;
}
