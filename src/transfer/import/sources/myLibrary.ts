import { bookOfRow, readingsOfRow } from "../bookOfRow";
import type { CsvImportSource } from "./CsvImportSource";

export const myLibrary: CsvImportSource = {
  title: "import.from.myLibrary",
  columns: {
    title: ["Title"],
    author: ["Authors"],
    publisher: ["Publisher"],
    description: ["Summary"],
    total_page: ["Pages"],
    tags: ["Categories"],
    isbn: ["ISBN"],
    status: ["Read"],
    ReadingPeriods: ["Reading periods"],
  },
  statuses: { Yes: "DONE", No: "NOT_STARTED" },
  dateFormat: "slash_ddMMyyyy",
  read(row) {
    const period = row.text("ReadingPeriods").split("-");
    const [start, end] = period.length === 2 ? period.map((day) => row.dateOf(day)?.getTime() ?? 0) : [];
    return bookOfRow(row, { reads: readingsOfRow(row, row.status(), 0, { start, end }) });
  },
};
