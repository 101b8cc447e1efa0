import { sameTimeOn } from "@/model/calendarDays";
import { localizedDateFormat, timePattern } from "@/text/dates";
import { translate } from "@/text/texts";
import { TapArea } from "../buttons/TapArea";
import { showDatePickerSheet } from "../sheets/showDatePickerSheet";
import { showTimePickerSheet } from "../sheets/showTimePickerSheet";
import styles from "./DateTimeRow.module.css";

interface DateTimeRowProps {
  value: Date;
  /** The reader's date format, one of the stored patterns. */
  datePattern: string;
  /** The reader's setting for times of day. */
  has24Hours: boolean;
  onChange: (value: Date) => void;
  /** The days to choose from; about a hundred years back until today when not given. */
  first?: Date;
  last?: Date;
}

/** A moment as its date and its time of day; a tap changes the one or the other. */
export function DateTimeRow(props: DateTimeRowProps) {
  const { value, datePattern, has24Hours, onChange, first, last } = props;

  async function pickDate(): Promise<void> {
    const title = translate("time.chooseDate");
    const day = await showDatePickerSheet({ title, selected: value, first, last });
    if (day) onChange(sameTimeOn(day, value));
  }

  async function pickTime(): Promise<void> {
    const changed = await showTimePickerSheet({ title: translate("time.chooseTime"), value, has24Hours });
    if (changed) onChange(changed);
  }

  return (
    <div className={styles.row}>
      <TapArea className={styles.area} title={translate("time.chooseDate")} onTap={pickDate}>
        <span className={styles.part}>{localizedDateFormat(datePattern)(value)}</span>
      </TapArea>
      <TapArea className={styles.area} title={translate("time.chooseTime")} onTap={pickTime}>
        <span className={styles.part}>{localizedDateFormat(timePattern(has24Hours))(value)}</span>
      </TapArea>
    </div>
  );
}
