import type { BookEntry } from "@/model/books/BookEntry";
import type { BookModel } from "@/model/books/BookModel";
import { readingDayStart } from "@/model/stats/readingDays";
import { splitWords } from "@/model/words";
import { localizedDateFormat } from "@/text/dates";
import { isHttpUrl } from "@/text/links";
import { verolindSheetName, verolindTable, writeNames } from "../import/sources/verolindTable";
import { nameInExport } from "./nameInExport";
import type { Sheet } from "./sheetTable";

interface GroupNames {
  collections: ReadonlyMap<string, string>;
  series: ReadonlyMap<string, string>;
}

/** The books in the layout in which another device takes them over again, with a row for each reading. */
export function verolindSheet(books: readonly BookEntry[], names: GroupNames): Sheet {
  const columns = Object.entries({ ...verolindTable.columns, ...verolindTable.newerColumns });
  const rows = books.flatMap(({ key: id, value: book }) => {
    const count = Math.max(1, book.reads.length, book.purchases.length, book.rentals.length);
    return Array.from({ length: count }, (_, index) => {
      const cells = {
        id,
        ...(index === 0 && bookCells(book, names)),
        ...markCells(book),
        ...logCells(book, index),
      };
      return columns.map(([field]) => (cells as Record<string, string | undefined>)[field]);
    });
  });
  return { name: verolindSheetName, rows: [columns.map(([, [heading]]) => heading), ...rows] };
}

/** What stands in every row of a book: how it is found again, and in what its readings are counted. */
function markCells(book: BookModel) {
  return {
    title: book.title,
    author: writeNames(book.authors),
    publisher: book.publisher,
    isbn: book.isbn,
    book_type: wordFor(verolindTable.bookTypes, book.bookType),
    total_page: text(book.realTotalPage),
    page_type: book.pageType,
    length: text(book.totalPage),
  };
}

function bookCells(book: BookModel, { collections, series }: GroupNames) {
  return {
    image: isHttpUrl(book.image) ? book.image : nameInExport(book.image),
    description: book.description,
    tags: splitWords(book.tags).join(", "),
    translators: writeNames(book.translators),
    illustrators: writeNames(book.illustrators),
    narrators: writeNames(book.narrators),
    publication_date: book.publicationDate,
    language: book.language,
    wishlist: book.wishlist ? "Yes" : "",
    collections: writeNames(book.collectionKeys.flatMap((key) => collections.get(key) ?? [])),
    series: series.get(book.seriesKey),
    series_number: text(book.seriesNumber + book.seriesNumberDecimal),
  };
}

function logCells(book: BookModel, index: number) {
  const read = book.reads.toSorted((a, b) => a.nth - b.nth)[index];
  const purchase = book.purchases[index];
  const rental = book.rentals[index];
  return {
    status: read ? wordFor(verolindTable.statuses, read.status) : "",
    start: readingDay(read?.start),
    end: readingDay(read?.end),
    star: text(read?.star),
    comment: read?.comment ?? "",
    page: text(read === book.latestRead() ? book.curPage : read?.page),
    purchased_at: day(purchase?.purchasedAt),
    purchased_from: purchase?.from,
    price: text(purchase?.price),
    currency: purchase?.currencyCode ?? "",
    purchase_memo: purchase?.memo,
    rental_at: day(rental?.rentalAt),
    rental_days: text(rental?.days),
    returned_at: day(rental?.returnedAt),
    rental_from: rental?.from,
    rental_memo: rental?.memo,
  };
}

function wordFor(words: Readonly<Record<string, string>> = {}, meaning: string): string {
  return Object.keys(words).find((word) => words[word] === meaning) ?? "";
}

function text(number = 0): string {
  return number === 0 ? "" : String(number);
}

function day(time = 0): string {
  return time < 1 ? "" : localizedDateFormat("yyyy/MM/dd")(new Date(time));
}

function readingDay(time = 0): string {
  return time < 1 ? "" : day(readingDayStart(time).getTime());
}
