import type { BookModel } from "./BookModel";
import type { BookSearchResult } from "./BookSearchResult";

type Named = Pick<BookSearchResult, "title" | "authors">;

/** A title or name without what sources write differently: blanks and the signs between words. */
export function plainName(name: string): string {
  return name.replace(/[\s:\-_/.]+/g, "");
}

/** Whether both lists name the same people, in any order. */
export function haveSameAuthors(a: readonly string[], b: readonly string[]): boolean {
  const names = new Set(b.map(plainName));
  return a.length === b.length && a.every((name) => names.has(plainName(name)));
}

/** The same, or nobody is named on one side. */
export function authorsAgree(a: readonly string[], b: readonly string[]): boolean {
  return a.length === 0 || b.length === 0 || haveSameAuthors(a, b);
}

export function haveSameNames(a: Named, b: Named): boolean {
  return plainName(a.title) === plainName(b.title) && haveSameAuthors(a.authors, b.authors);
}

/** Whether a book on the shelf is the one that a search found. */
export function isSameBook(result: BookSearchResult, book: BookModel): boolean {
  if (result.detailLink !== "" && result.detailLink === book.link) return true;
  return (
    result.title === book.title &&
    result.publisher === book.publisher &&
    result.authors.length === book.authors.length &&
    result.authors.every((author) => book.authors.includes(author))
  );
}
