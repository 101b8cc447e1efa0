import { barcodeOfIsbn } from "@/model/books/isbn";
import { plainName } from "@/model/books/sameBook";
import type { JsonMap } from "@/model/JsonMap";
import { cleanSpaces } from "@/model/words";
import type { BookRepo } from "@/storage/books/BookRepo";
import { inList } from "@/storage/RecordFilter";
import type { ImportedBook } from "./ImportRow";

/** What tells books apart that bear the same names, the surest first; empty and 0 when nobody knows. */
const MARKS = ["id", "isbn", "number", "bookType", "pageType", "length"] as const;
type Edition = Readonly<Record<(typeof MARKS)[number], string | number>>;

interface ShelfBook {
  key: string;
  edition: Edition;
  /** A row of the file has been taken for it. */
  isTaken: boolean;
}

/** Which books a file has been taken for so far, each with what the file says of it. */
export type TakenBooks = Map<string, Edition>;

/** Finds some imported books on the shelf, by title, authors and publisher. */
export class ImportShelf {
  /** Of equal ones, the one that was changed last stands first. */
  private readonly byNames = new Map<string, readonly ShelfBook[]>();

  static async read(
    imported: readonly ImportedBook[],
    books: BookRepo,
    taken: TakenBooks,
  ): Promise<ImportShelf> {
    const shelf = new ImportShelf();
    const names = ["title", "authors", "publisher", "isbn", "series_number", "series_number_decimal"];
    const others = ["book_type", "page_type", "total_page", "updated_at"];
    const titles = imported.map(({ title }) => plainName(title));
    const found = await books.readFields([...names, ...others], inList("plain_title", titles));
    found.sort((a, b) => (a.fields.updated_at ?? 0) - (b.fields.updated_at ?? 0));
    for (const { key, fields } of found) {
      const told = taken.get(key);
      const present = editionOnShelf(key, fields);
      const edition = told ? editionOfBoth(told, present) : present;
      const book = { key, edition, isTaken: told !== undefined };
      shelf.put(markOf(fields.title, fields.authors, fields.publisher), book);
    }
    return shelf;
  }

  /**
   * The key of an imported book: that of its namesake on the shelf, or the new one. Two editions of a file never become one
   * book, while a book of the shelf may be another edition of the one in the file.
   */
  take(book: ImportedBook, newKey: string): string {
    const told = editionOf(book);
    const mark = markOf(book.title, book.fields.authors, book.fields.publisher);
    const namesakes = (this.byNames.get(mark) ?? []).filter((each) => canBe(each, told));
    // Twins that came with a table before find themselves in the order in which they came.
    if (told.id) namesakes.sort((a, b) => Number(a.key) - Number(b.key));
    const [found] = namesakes.sort((a, b) => likeness(b.edition, told) - likeness(a.edition, told));
    const key = found?.key ?? newKey;
    this.put(mark, { key, edition: editionOfBoth(told, found?.edition), isTaken: true });
    return key;
  }

  private put(mark: string, book: ShelfBook): void {
    const others = (this.byNames.get(mark) ?? []).filter(({ key }) => key !== book.key);
    this.byNames.set(mark, [book, ...others]);
  }
}

export function editionOf({ id = "", fields }: ImportedBook): Edition {
  const { isbn = "", seriesNumber = 0, seriesNumberDecimal = 0 } = fields;
  const { bookType = "", pageType = "", totalPage: length = 0 } = fields;
  const number = seriesNumber + seriesNumberDecimal;
  return { id, isbn: barcodeOfIsbn(isbn), number, bookType, pageType, length };
}

function editionOnShelf(key: string, fields: JsonMap): Edition {
  return {
    id: key,
    isbn: barcodeOfIsbn(String(fields.isbn ?? "")),
    number: Number(fields.series_number ?? 0) + Number(fields.series_number_decimal ?? 0),
    bookType: String(fields.book_type ?? ""),
    pageType: String(fields.page_type ?? ""),
    length: Number(fields.total_page ?? 0),
  };
}

/** Its kind and length on the shelf may be a mere guess. */
function editionOfBoth(told: Edition, found = told): Edition {
  return { ...told, isbn: told.isbn || found.isbn, number: told.number || found.number };
}

function canBe({ edition, isTaken }: ShelfBook, told: Edition): boolean {
  if (told.id && told.id === edition.id) return true;
  if (isTaken) return !differs(edition, told, MARKS);
  // Other apps don't always know of what kind a book is.
  return !differs(edition, told, told.id ? ["number", "bookType"] : ["number"]);
}

function differs(a: Edition, b: Edition, marks: readonly (keyof Edition)[]): boolean {
  return marks.some((name) => a[name] && b[name] && a[name] !== b[name]);
}

function likeness(a: Edition, b: Edition): number {
  return MARKS.reduce((sum, name) => 2 * sum + Number(a[name] === b[name]), 0);
}

function markOf(title: unknown, authors: unknown, publisher: unknown): string {
  const names = Array.isArray(authors) ? authors.toSorted() : [];
  return JSON.stringify([cleanSpaces(String(title ?? "")), names, cleanSpaces(String(publisher ?? ""))]);
}
