import { bookOfRow, readingsOfRow } from "../bookOfRow";
import type { CsvImportSource } from "./CsvImportSource";

/** A list of books that were read to their end. */
export const readingAThousandBooks: CsvImportSource = {
  title: "import.from.readingAThousandBooks",
  columns: {
    title: ["도서 이름"],
    end: ["읽은 날짜"],
    author: ["저자"],
    publisher: ["발행자"],
    description: ["책 설명"],
  },
  dateFormat: "slash_yyyyMMdd",
  read(row) {
    const [date = ""] = /\d+\/\d+\/\d+/.exec(row.text("end")) ?? [];
    const end = row.dateOf(date)?.getTime() ?? 0;
    return bookOfRow(row, { reads: readingsOfRow(row, "DONE", 1, { end }) });
  },
};
