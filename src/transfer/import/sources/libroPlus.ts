import { PurchaseModel } from "@/model/books/PurchaseModel";
import { bookOfRow, readingsOfRow } from "../bookOfRow";
import type { ImportRow } from "../ImportRow";
import type { CsvImportSource } from "./CsvImportSource";

export const libroPlus: CsvImportSource = {
  title: "import.from.libroPlus",
  columns: {
    title: ["제목"],
    author: ["저자"],
    publisher: ["출판사"],
    description: ["요약"],
    isbn: ["isbn"],
    tags: ["범주"],
    total_page: ["페이지"],
    book_type: ["책형태"],
    publication_date: ["발행일"],
    status: ["읽음"],
    star: ["평점"],
    price: ["가격"],
    purchased_at: ["구입일"],
    from: ["구매처"],
  },
  bookTypes: { Ebook: "eBook", 종이책: "paperBook" },
  statuses: {
    읽었음: "DONE",
    안읽었음: "NOT_STARTED",
    읽기중단: "GIVE_UP",
    읽는중: "READING",
    읽고싶음: "NOT_STARTED",
  },
  dateFormat: "yyyyMMdd",
  read(row) {
    return bookOfRow(row, {
      publicationDate: row.publicationDate(),
      purchases: purchases(row),
      reads: readingsOfRow(row, row.status(), 0, { star: row.star() }),
    });
  },
};

/** One of price, day and place alone says too little to tell of a purchase. */
function purchases(row: ImportRow): PurchaseModel[] {
  const [from, price, purchasedAt] = [row.text("from"), row.integer("price"), row.time("purchased_at")];
  const known = [from !== "", price > 0, purchasedAt > 0].filter(Boolean);
  return known.length < 2 ? [] : [new PurchaseModel({ from, price, purchasedAt })];
}
