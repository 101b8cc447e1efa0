import { formatYmdSlash } from "@/model/books/publicationDate";
import { bookOfRow, readingsOfRow } from "../bookOfRow";
import type { CsvImportSource } from "./CsvImportSource";

export const handyLibrary: CsvImportSource = {
  title: "import.from.handyLibrary",
  columns: {
    title: ["Title"],
    author: ["Author"],
    publisher: ["Publisher"],
    isbn: ["ISBN"],
    book_type: ["Format"],
    total_page: ["Pages"],
    image: ["Image Url"],
    description: ["Summary"],
    tags: ["Genres"],
    publication_date: ["Published Date"],
    language: ["Language"],
    star: ["Rating"],
    comment: ["Comments"],
    BookShelf: ["BookShelf"],
    Read: ["Read"],
  },
  bookTypes: { Paperback: "paperBook", Hardcover: "hardCover", PocketBook: "pocketBook", EBook: "eBook" },
  read(row) {
    const facts = { star: row.roundedStar(), comment: row.comment() };
    const isRead = row.text("Read") !== "" || facts.star > 0 || facts.comment !== "";
    const shelf = row.text("BookShelf");
    return {
      collections: shelf ? [shelf] : [],
      ...bookOfRow(row, {
        authors: row.names("author", ";"),
        publicationDate: publicationDate(row.text("publication_date")),
        language: row.text("language"),
        reads: readingsOfRow(row, isRead ? "DONE" : null, 0, facts),
      }),
    };
  },
};

/** A year alone, or a date somewhere in the text, with the year first or last. */
function publicationDate(text: string): string {
  const [, firstYear, month, day] = /(\d{4})-(\d{2})-(\d{2})/.exec(text) ?? [];
  if (firstYear) return formatYmdSlash({ year: Number(firstYear), month: Number(month), day: Number(day) });
  const [, firstDay, middleMonth, year] = /(\d{2})-(\d{2})-(\d{4})/.exec(text) ?? [];
  if (year) return formatYmdSlash({ year: Number(year), month: Number(middleMonth), day: Number(firstDay) });
  return /^\d{4}$/.test(text) ? text : "";
}
