import { faChevronLeft, faChevronRight } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import { localizedDateFormat } from "@/text/dates";
import { translate } from "@/text/texts";
import { IconTapButton } from "../buttons/IconTapButton";
import { TapArea } from "../buttons/TapArea";
import { useOverlay } from "../navigation/useRoute";
import { openSheet } from "./openSheet";
import styles from "./pickMonth.module.css";
import { SheetFrame } from "./SheetFrame";

interface MonthRange {
  month: Date;
  first: Date;
  last: Date;
}

const MONTHS = [...Array(12).keys()];

/** Months counted from the year 0, so that they can be compared. */
const monthNumber = (date: Date) => date.getFullYear() * 12 + date.getMonth();

function MonthSheet({ month, first, last }: MonthRange) {
  const sheet = useOverlay<Date>();
  const [year, setYear] = useState(month.getFullYear());
  const shown = monthNumber(month);
  // The month that is set can be chosen again, also when it lies outside the range.
  const firstMonth = Math.min(monthNumber(first), shown);
  const lastMonth = Math.max(monthNumber(last), shown);
  const nameOf = localizedDateFormat("MMM");

  return (
    <SheetFrame
      title={
        <div className={styles.year}>
          <IconTapButton
            icon={faChevronLeft}
            label={translate("months.previousYear")}
            isDisabled={year * 12 <= firstMonth}
            onTap={() => setYear(year - 1)}
          />
          <span aria-live="polite">{localizedDateFormat("y")(new Date(year, 0))}</span>
          <IconTapButton
            icon={faChevronRight}
            label={translate("months.nextYear")}
            isDisabled={year * 12 + 11 >= lastMonth}
            onTap={() => setYear(year + 1)}
          />
        </div>
      }
    >
      <div className={styles.months}>
        {MONTHS.map((index) => {
          const number = year * 12 + index;
          return (
            <TapArea
              key={index}
              className={styles.month}
              aria-current={number === shown}
              disabled={number < firstMonth || number > lastMonth}
              onTap={() => sheet.close(new Date(year, index))}
            >
              {nameOf(new Date(year, index))}
            </TapArea>
          );
        })}
      </div>
    </SheetFrame>
  );
}

/** Lets the reader choose a month. Resolves with its first day, or with nothing when the sheet is closed. */
export function pickMonth(range: MonthRange): Promise<Date | undefined> {
  return openSheet<Date>(<MonthSheet {...range} />).result;
}
