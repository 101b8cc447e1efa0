import { bookOfRow, readingsOfRow } from "../bookOfRow";
import type { CsvImportSource } from "./CsvImportSource";

/** Our own layout, for whoever keeps his books in a table. */
export const sample: CsvImportSource = {
  title: "import.from.sample",
  fileTitle: "import.selectFile.fromSample",
  sampleFile: "/res/sample/sample.csv",
  columns: {
    title: ["Title"],
    author: ["Author"],
    publisher: ["Publisher"],
    isbn: ["ISBN"],
    image: ["Image URL"],
    description: ["Description"],
    tags: ["Tags"],
    total_page: ["Pages"],
    book_type: ["Book Type"],
    status: ["Status"],
    start: ["Start"],
    end: ["End"],
    star: ["Rating"],
    comment: ["Comment"],
  },
  bookTypes: {
    PaperBook: "paperBook",
    HardCover: "hardCover",
    PocketBook: "pocketBook",
    "E-Book": "eBook",
    "Audio-Book": "audioBook",
  },
  statuses: { "To read": "NOT_STARTED", Reading: "READING", Read: "DONE", "Gave up": "GIVE_UP" },
  dateFormat: "slash_yyyyMMdd",
  read(row) {
    const facts = {
      start: row.time("start"),
      end: row.time("end"),
      star: row.roundedStar(),
      comment: row.comment(),
    };
    return bookOfRow(row, { reads: readingsOfRow(row, row.status(), 0, facts) });
  },
};
