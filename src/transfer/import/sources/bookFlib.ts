import type { ReadStatus } from "@/model/books/ReadStatus";
import { bookOfRow, readingOfRow, readingsOfRow } from "../bookOfRow";
import type { ImportRow } from "../ImportRow";
import type { CsvImportSource } from "./CsvImportSource";

export const bookFlib: CsvImportSource = {
  title: "import.from.bookFlib",
  columns: {
    title: ["제목"],
    author: ["작가명"],
    publisher: ["출판사"],
    publication_date: ["출판일자"],
    isbn: ["ISBN 13"],
    tags: ["카테고리"],
    book_type: ["전자책여부"],
    total_page: ["총 페이지수"],
    cur_page: ["읽은 페이지수"],
    start: ["읽기 시작한 날짜"],
    end: ["읽은 마지막 날짜"],
    ReadDone: ["완독여부"],
    nth: ["완독횟수"],
    star: ["별점"],
  },
  bookTypes: { 전자책: "eBook", "": "paperBook" },
  dateFormat: "dash_yyyyMMdd",
  read(row) {
    const [start, end, star] = [row.time("start"), row.time("end"), row.roundedStar()];
    const page = row.integer("cur_page");
    const reads =
      statusOf(row) === "READING"
        ? [readingOfRow(row, "READING", { start, page })]
        : readingsOfRow(row, statusOf(row), row.integer("nth"), { start, end, star });
    return bookOfRow(row, { publicationDate: row.publicationDate(), reads });
  },
};

function statusOf(row: ImportRow): ReadStatus {
  if (row.text("ReadDone") === "완독" || row.integer("nth") > 0) return "DONE";
  const isBegun = row.integer("cur_page") > 0 || row.time("start") > 0 || row.time("end") > 0;
  return isBegun ? "READING" : "NOT_STARTED";
}
