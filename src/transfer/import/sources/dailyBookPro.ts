import { bookOfRow, readingsOfRow } from "../bookOfRow";
import type { CsvImportSource } from "./CsvImportSource";

export const dailyBookPro: CsvImportSource = {
  title: "import.from.dailyBookPro",
  columns: {
    title: ["도서명"],
    author: ["작가"],
    publisher: ["출판사"],
    isbn: ["ISBN"],
    image: ["표지 링크"],
    tags: ["장르"],
    eBook: ["E-BOOK"],
    total_page: ["페이지"],
    publication_date: ["출판날짜"],
    status: ["독서상태"],
    star: ["평점"],
    comment: ["한줄평"],
  },
  // The two blanks are in the files.
  statuses: { "읽  음": "DONE", "읽는 중": "READING", "읽지 않음": "NOT_STARTED" },
  dateFormat: "yyyyMMdd",
  read(row) {
    const bookType = row.text("eBook") === "1" ? "eBook" : "paperBook";
    const reads = readingsOfRow(row, row.status(), 0, { star: row.roundedStar(), comment: row.comment() });
    for (const read of reads) read.bookType = bookType;
    return bookOfRow(row, {
      bookType,
      reads,
      tags: row.tags(/\s+/),
      publicationDate: row.publicationDate(),
    });
  },
};
