import { faChevronLeft, faChevronRight } from "@fortawesome/free-solid-svg-icons";
import { CalendarDate } from "@internationalized/date";
import { useDeferredValue } from "react";
import { Button } from "react-aria-components/Button";
import {
  Calendar,
  CalendarCell,
  CalendarGrid,
  CalendarMonthPicker,
  CalendarYearPicker,
} from "react-aria-components/Calendar";
import { I18nProvider } from "react-aria-components/I18nProvider";
import { useSettings } from "@/state/useSettings";
import { formattingLocale } from "@/text/formattingLocale";
import { Icon } from "../icons/Icon";
import styles from "./DateCalendar.module.css";
import { PillSelect } from "./PillSelect";

interface DateCalendarProps {
  /** The day it opens at; today when there is none. */
  selected: Date | null;
  /** The shown day can be chosen also when it lies outside this range. */
  first: Date;
  last: Date;
  /** Has local midnight of the chosen day. */
  onChange: (day: Date) => void;
  /** Begins with the focus on the shown day. */
  autoFocus?: boolean;
}

const YEARS_TO_CHOOSE_FROM = 250;

function toCalendarDate(date: Date): CalendarDate {
  return new CalendarDate(date.getFullYear(), date.getMonth() + 1, date.getDate());
}

function earliest(...dates: Date[]): Date {
  return new Date(Math.min(...dates.map(Number)));
}

function latest(...dates: Date[]): Date {
  return new Date(Math.max(...dates.map(Number)));
}

/** A month of days. It takes its time, so what it stands in is shown first, with the room for it. */
export function DateCalendar(props: DateCalendarProps) {
  const isItsTurn = useDeferredValue(true, false);
  return isItsTurn ? <Month {...props} /> : <div className={styles.calendar} />;
}

/** Month and year open the device's own lists, so that a date long ago is near. */
function Month({ selected, first, last, onChange, autoFocus }: DateCalendarProps) {
  const shown = selected ?? new Date();
  const { calendarDayOrder } = useSettings();
  return (
    <I18nProvider locale={formattingLocale()}>
      <Calendar
        className={styles.calendar}
        autoFocus={autoFocus}
        firstDayOfWeek={calendarDayOrder === "mondayFirst" ? "mon" : "sun"}
        value={selected && toCalendarDate(selected)}
        defaultFocusedValue={toCalendarDate(shown)}
        minValue={toCalendarDate(earliest(first, shown))}
        maxValue={toCalendarDate(latest(last, shown))}
        onChange={(day) => onChange(new Date(day.year, day.month - 1, day.day))}
      >
        <header className={styles.header}>
          <Button slot="previous" className={styles.step}>
            <Icon icon={faChevronLeft} size={16} />
          </Button>
          <div className={styles.names}>
            <CalendarMonthPicker format="long">{(list) => <Select {...list} />}</CalendarMonthPicker>
            <CalendarYearPicker visibleYears={YEARS_TO_CHOOSE_FROM}>
              {(list) => <Select {...list} />}
            </CalendarYearPicker>
          </div>
          <Button slot="next" className={styles.step}>
            <Icon icon={faChevronRight} size={16} />
          </Button>
        </header>
        <CalendarGrid className={styles.grid}>
          {(day) => <CalendarCell className={styles.day} date={day} />}
        </CalendarGrid>
      </Calendar>
    </I18nProvider>
  );
}

/** What the calendar offers of months or years, as its own kind of list. */
interface PickerList {
  "aria-label": string;
  value: string | number;
  onChange: (id: number) => void;
  items: { id: number; formatted: string }[];
}

function Select(list: PickerList) {
  return (
    <PillSelect
      label={list["aria-label"]}
      options={list.items.map(({ id, formatted }) => ({ id, text: formatted }))}
      selected={Number(list.value)}
      onSelect={list.onChange}
    />
  );
}
