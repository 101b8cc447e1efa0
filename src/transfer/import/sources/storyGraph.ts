import { bookOfRow, readingsOfRow } from "../bookOfRow";
import type { ImportRow } from "../ImportRow";
import type { CsvImportSource } from "./CsvImportSource";

export const storyGraph: CsvImportSource = {
  title: "import.from.storyGraph",
  columns: {
    title: ["Title"],
    author: ["Authors"],
    isbn: ["ISBN/UID"],
    book_type: ["Format"],
    tags: ["Tags"],
    status: ["Read Status"],
    end: ["Dates Read"],
    nth: ["Read Count"],
    star: ["Star Rating"],
    comment: ["Review"],
  },
  bookTypes: { paperbook: "paperBook", hardcover: "hardCover", audio: "audioBook", digital: "eBook" },
  statuses: {
    "currently-reading": "READING",
    read: "DONE",
    "to-read": "NOT_STARTED",
    "did-not-finish": "GIVE_UP",
  },
  dateFormat: "slash_yyyyMMdd",
  read(row) {
    const facts = { ...datesRead(row), star: row.star(), comment: row.comment() };
    return bookOfRow(row, { reads: readingsOfRow(row, row.status(), row.integer("nth"), facts) });
  },
};

/** One date, or two with a dash between them; some have no day. */
function datesRead(row: ImportRow): { start: number; end: number } {
  const text = row.text("end");
  const dates = text.split("-").map((part) => (row.dateOf(part) ?? monthOf(part))?.getTime() ?? 0);
  const [start = 0, end = start] = dates;
  if (dates.length > 2 || start === 0 || end === 0) return { start: 0, end: 0 };
  return { start, end: Math.max(start, end) };
}

function monthOf(text: string): Date | null {
  const [, year, month] = /^\s*(\d{4})\/(\d{1,2})\s*$/.exec(text) ?? [];
  return year ? new Date(Number(year), Number(month) - 1) : null;
}
