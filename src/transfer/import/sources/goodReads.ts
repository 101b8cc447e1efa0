import { formatYmdSlash } from "@/model/books/publicationDate";
import { bookOfRow, readingsOfRow } from "../bookOfRow";
import type { ImportRow } from "../ImportRow";
import type { CsvImportSource } from "./CsvImportSource";

export const goodReads: CsvImportSource = {
  title: "import.from.goodReads",
  columns: {
    title: ["Title"],
    author: ["Author"],
    publisher: ["Publisher"],
    isbn: ["ISBN13"],
    total_page: ["Number of Pages"],
    book_type: ["Binding"],
    publication_date: ["Year Published"],
    start: ["Date Added"],
    end: ["Date Read"],
    status: ["Exclusive Shelf"],
    comment: ["My Review"],
    star: ["My Rating"],
    nth: ["Read Count"],
  },
  bookTypes: {
    Paperback: "paperBook",
    "Mass Market Paperback": "paperBook",
    Hardcover: "hardCover",
    ebook: "eBook",
    "Kindle Edition": "eBook",
    Webnovel: "eBook",
    Audio: "audioBook",
  },
  statuses: { read: "DONE", "to-read": "NOT_STARTED", "currently-reading": "READING" },
  dateFormat: "slash_yyyyMMdd",
  coverLanguage: "en",
  read(row) {
    const end = row.time("end");
    // The day on which the book was added to the list says nothing when it was read before.
    const start = end > 0 && end < row.time("start") ? 0 : row.time("start");
    const facts = { start, end, star: row.integer("star"), comment: row.comment() };
    const publicationDate = formatYmdSlash({ year: row.integer("publication_date"), month: 0, day: 0 });
    return bookOfRow(row, {
      publicationDate,
      reads: readingsOfRow(row, row.status(), finishedTimes(row, end), facts),
    });
  },
};

/** The count holds the reading that goes on, too. A date of reading tells of a finished one, but where it was given up. */
function finishedTimes(row: ImportRow, end: number): number {
  const status = row.status();
  const count = row.integer("nth") - (status === "DONE" ? 0 : 1);
  return Math.max(count, end > 0 && status !== "GIVE_UP" ? 1 : 0);
}
