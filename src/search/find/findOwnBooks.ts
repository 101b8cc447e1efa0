import { BookSearchResult } from "@/model/books/BookSearchResult";
import { barcodeOfIsbn } from "@/model/books/isbn";
import { locate } from "@/platform/locator";
import { AttachSeriesToBooksUseCase } from "@/storage/books/AttachSeriesToBooksUseCase";
import { BookRepo } from "@/storage/books/BookRepo";
import { combineFiltersOr, equals, like, type RecordFilter } from "@/storage/RecordFilter";

const SEARCHED = "title publisher isbn authors translators illustrators narrators".split(" ");
/** Whoever means others types more; the shelf has a search of its own. */
const MOST = 100;

const isbnFilter = (isbn: string) => equals("isbn", barcodeOfIsbn(isbn));

/** The reader's own books that a search for a text means, the last changed first. */
export function findOwnBooks(query: string): Promise<BookSearchResult[]> {
  const text = query.trim();
  const filters = [...SEARCHED.map((field) => like(field, text)), isbnFilter(text)];
  return find(combineFiltersOr(filters));
}

/** The reader's own books with an ISBN, in whichever form they have it. */
export function findOwnBooksByIsbn(isbn: string): Promise<BookSearchResult[]> {
  return find(isbnFilter(isbn));
}

async function find(filter: RecordFilter): Promise<BookSearchResult[]> {
  const books = await locate(BookRepo).find({
    filter,
    sort: { field: "updated_at", ascending: false },
    limit: MOST,
  });
  return (await locate(AttachSeriesToBooksUseCase).call(books)).map(BookSearchResult.fromBook);
}
