import { isEnded } from "@/model/books/ReadStatus";
import { useSettings } from "@/state/useSettings";
import type { TextKey } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { DateField } from "@/ui/fields/DateField";
import styles from "./ReadDateFields.module.css";
import type { ReadStatusFormState } from "./ReadStatusFormState";
import { missesReadDate, type ReadDates, withReadDate } from "./readDates";

interface ReadDateFieldsProps {
  reading: ReadStatusFormState;
  onChange: (dates: ReadDates) => void;
}

/** When the reading began, and when it ended or was paused. */
export function ReadDateFields({ reading, onChange }: ReadDateFieldsProps) {
  const { dateFormat } = useSettings();
  const { status } = reading;
  const field = (name: keyof ReadDates, label: TextKey) => (
    <DateField
      label={translate(label)}
      value={reading[name]}
      pattern={dateFormat}
      isClearable
      onChange={(date) => onChange(withReadDate(reading, name, date))}
    />
  );
  return (
    <>
      {field("start", "books.readStartDate")}
      {isEnded(status) && field("end", "books.readEndDate")}
      {status === "PAUSE" && field("pause", "books.readStatus.pauseDate")}
      {missesReadDate(reading) && (
        <p role="status" className={styles.warning}>
          {translate("books.warningEmptyReadDate")}
        </p>
      )}
    </>
  );
}
