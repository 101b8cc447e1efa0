import { bookOfRow, readingsOfRow } from "../bookOfRow";
import type { CsvImportSource } from "./CsvImportSource";

export const bookjuk: CsvImportSource = {
  title: "import.from.bookjuk",
  columns: {
    title: ["제목"],
    author: ["작가"],
    publisher: ["출판사"],
    status: ["독서상태"],
    start: ["STARTEDDATE", "독서 시작일"],
    end: ["READDATE", "독서 종료일"],
  },
  statuses: { "읽은 책": "DONE", "읽고 있는 책": "READING", "읽고 싶은 책": "NOT_STARTED" },
  dateFormat: "dash_yyyyMMdd",
  read(row) {
    const facts = { start: row.time("start"), end: row.time("end") };
    return bookOfRow(row, { reads: readingsOfRow(row, row.status(), 0, facts) });
  },
};
