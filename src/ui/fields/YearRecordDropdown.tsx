import { translate } from "@/text/texts";
import { PillSelect } from "./PillSelect";

interface YearRecordDropdownProps<T> {
  records: readonly T[];
  year: number;
  onSelect: (record: T) => void;
}

/** Chooses among records that each stand for a year. Nothing is shown when the present year has none. */
export function YearRecordDropdown<T extends { year: number }>(props: YearRecordDropdownProps<T>) {
  const { records, year, onSelect } = props;
  if (!records.some((record) => record.year === year)) return null;
  return (
    <PillSelect
      label={translate("stat.yearly.selectYear")}
      options={records.map((record) => ({ id: record.year, text: String(record.year) }))}
      selected={year}
      onSelect={(chosen) => onSelect(records.find((record) => record.year === chosen)!)}
    />
  );
}
