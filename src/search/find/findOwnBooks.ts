import { BookSearchResult } from "@/model/books/BookSearchResult";
import { locate } from "@/platform/locator";
import { AttachSeriesToBooksUseCase } from "@/storage/books/AttachSeriesToBooksUseCase";
import { BookRepo } from "@/storage/books/BookRepo";
import { isbnFilters } from "@/storage/books/bookFilters";
import { combineFiltersOr, like, type RecordFilter } from "@/storage/RecordFilter";

const SEARCHED = "title publisher isbn authors translators illustrators narrators".split(" ");
/** Whoever means others types more; the shelf has a search of its own. */
const MOST = 100;

/** The reader's own books that a search for a text means, the last changed first. */
export function findOwnBooks(query: string): Promise<BookSearchResult[]> {
  const text = query.trim();
  return find([...SEARCHED.map((field) => like(field, text)), ...isbnFilters(text)]);
}

/** The reader's own books with an ISBN, in whichever form they have it. */
export function findOwnBooksByIsbn(isbn: string): Promise<BookSearchResult[]> {
  return find(isbnFilters(isbn));
}

async function find(anyOf: readonly RecordFilter[]): Promise<BookSearchResult[]> {
  if (anyOf.length === 0) return [];
  const books = await locate(BookRepo).find({
    filter: combineFiltersOr(anyOf),
    sort: { field: "updated_at", ascending: false },
    limit: MOST,
  });
  return (await locate(AttachSeriesToBooksUseCase).call(books)).map(BookSearchResult.fromBook);
}
