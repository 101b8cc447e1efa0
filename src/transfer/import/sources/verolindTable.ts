import { PAGE_TYPES, type PageType } from "@/model/books/PageType";
import { PurchaseModel } from "@/model/books/PurchaseModel";
import { RentalModel } from "@/model/books/RentalModel";
import { isSameValue } from "@/model/isSameValue";
import { bookOfRow, readingsOfRow } from "../bookOfRow";
import type { ImportedBook, ImportRow } from "../ImportRow";
import type { ColumnMap } from "../ImportTable";
import type { CsvImportSource } from "./CsvImportSource";
import { sample } from "./sample";

/** The same in every language, as the headings are: a table may come from a reader of another one. */
export const verolindSheetName = "Verolind";

/** What the table holds besides the columns of the sample. A book has a row for each of its readings. */
export const verolindColumns = {
  translators: ["Translators"],
  illustrators: ["Illustrators"],
  narrators: ["Narrators"],
  publication_date: ["Published"],
  language: ["Language"],
  wishlist: ["Wish List"],
  collections: ["Collections"],
  series: ["Series"],
  series_number: ["Series Number"],
  page_type: ["Counted In"],
  length: ["Length"],
  page: ["Reached"],
  purchased_at: ["Bought On"],
  purchased_from: ["Bought At"],
  price: ["Price"],
  currency: ["Currency"],
  purchase_memo: ["Purchase Note"],
  rental_at: ["Borrowed On"],
  rental_days: ["Days"],
  returned_at: ["Returned On"],
  rental_from: ["Borrowed From"],
  rental_memo: ["Loan Note"],
} as const satisfies ColumnMap;

/** The names in one cell; a ";" of their own has a "\" before it. */
export const writeNames = (names: readonly string[]) =>
  names.map((name) => name.replaceAll(/[\\;]/g, "\\$&")).join("; ");

const readNames = (text: string) =>
  (text.match(/(\\[\\;]|[^;])+/g) ?? [])
    .map((name) => name.replaceAll(/\\([\\;])/g, "$1").trim())
    .filter((name) => name !== "");

/** A table that this app wrote: it gives the same books again. */
export const verolindTable: CsvImportSource = {
  ...sample,
  title: "import.from.verolindTable",
  fileTitle: "import.selectFile.fromVerolind",
  sampleFile: undefined,
  isWorkbook: true,
  columns: { ...sample.columns, ...verolindColumns },
  newerColumns: { id: ["Book ID"] },
  statuses: { ...sample.statuses, Paused: "PAUSE" },
  read(row) {
    const units = { pageType: pageTypeOf(row), totalPage: row.decimal("length") };
    const facts = {
      start: row.time("start"),
      end: row.time("end"),
      star: row.roundedStar(),
      comment: row.text("comment"),
    };
    const reads = readingsOfRow(row, row.status(), 0, facts);
    for (const read of reads) Object.assign(read, units, { page: row.decimal("page") });
    const number = row.decimal("series_number");
    return {
      ...bookOfRow(row, {
        ...units,
        authors: readNames(row.text("author")),
        reads,
        purchases: purchases(row),
        rentals: rentals(row),
        translators: readNames(row.text("translators")),
        illustrators: readNames(row.text("illustrators")),
        narrators: readNames(row.text("narrators")),
        publicationDate: row.text("publication_date"),
        language: row.text("language"),
        wishlist: row.text("wishlist") !== "",
        seriesNumber: Math.floor(number),
        seriesNumberDecimal: number - Math.floor(number),
      }),
      id: row.text("id"),
      collections: readNames(row.text("collections")),
      series: row.text("series"),
    };
  },
  join: joinRows,
};

function pageTypeOf(row: ImportRow): PageType {
  return PAGE_TYPES.find((type) => type === row.text("page_type")) ?? "PAGE";
}

/** The rows of one book follow each other. */
function joinRows(books: readonly ImportedBook[]): ImportedBook[] {
  const joined: ImportedBook[] = [];
  for (const book of books) {
    const last = joined.at(-1);
    if (!last || !isSameBook(last, book)) {
      joined.push(book);
      continue;
    }
    const { reads = [], purchases = [], rentals = [], curPage } = book.fields;
    last.fields.reads = [...last.fields.reads!, ...reads];
    for (const [index, read] of last.fields.reads.entries()) read.nth = index + 1;
    last.fields.purchases = [...last.fields.purchases!, ...purchases];
    last.fields.rentals = [...last.fields.rentals!, ...rentals];
    last.fields.curPage = curPage ?? last.fields.curPage;
  }
  return joined;
}

/** In tables of older versions, which have no ids, only the first row of a book has its number. */
function isSameBook(a: ImportedBook, b: ImportedBook): boolean {
  if (a.id || b.id) return a.id === b.id && a.title === b.title;
  const mark = ({ title, fields }: ImportedBook) => {
    const { authors, publisher, isbn, bookType, pageType, totalPage, realTotalPage } = fields;
    return [title, authors, publisher, isbn, bookType, pageType, totalPage, realTotalPage];
  };
  const number = ({ fields }: ImportedBook) => fields.seriesNumber! + fields.seriesNumberDecimal!;
  return isSameValue(mark(a), mark(b)) && (number(b) === 0 || number(b) === number(a));
}

function purchases(row: ImportRow): PurchaseModel[] {
  const [from, memo, price] = [row.text("purchased_from"), row.text("purchase_memo"), row.decimal("price")];
  const [currencyCode, purchasedAt] = [row.text("currency") || null, row.time("purchased_at")];
  const isThere = from || memo || price || currencyCode || purchasedAt;
  return isThere ? [new PurchaseModel({ from, memo, price, currencyCode, purchasedAt })] : [];
}

function rentals(row: ImportRow): RentalModel[] {
  const [from, memo, days] = [row.text("rental_from"), row.text("rental_memo"), row.integer("rental_days")];
  const [rentalAt, returnedAt] = [row.time("rental_at"), row.time("returned_at")];
  const isThere = from || memo || days || rentalAt || returnedAt;
  return isThere
    ? [new RentalModel({ from, memo, days, rentalAt, returnedAt, hasChangedReturnedAt: returnedAt > 0 })]
    : [];
}
