import type { BookModel } from "@/model/books/BookModel";
import type { BookSearchResult } from "@/model/books/BookSearchResult";
import { authorsAgree, haveSameNames, plainName } from "@/model/books/sameBook";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { logDebug } from "@/platform/log";
import { AttachSeriesToBooksUseCase } from "@/storage/books/AttachSeriesToBooksUseCase";
import { BookRepo } from "@/storage/books/BookRepo";
import { inList, type RecordFilter } from "@/storage/RecordFilter";

type BookEntry = KeyedRecord<string, BookModel>;

/** Lengthens a list of results by those that it lacks, each with the book on the shelf that it is. */
export class MatchLocalBooksUseCase {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly attachSeries = locate(AttachSeriesToBooksUseCase),
  ) {}

  async call(
    existing: readonly BookSearchResult[],
    incoming: readonly BookSearchResult[],
  ): Promise<BookSearchResult[]> {
    const fresh = incoming.filter((result) => isNew(result, existing));
    const findLocalBook = await this.readLocalBooks(fresh.filter(({ localBook }) => !localBook));
    const used = new Set(existing.map(({ localBook }) => localBook?.key));
    const all = [...existing];
    for (const result of fresh) {
      const book = result.localBook ?? findLocalBook(result);
      if (book && used.has(book.key)) {
        logDebug(`already added: ${result.title} : ${book.key}`);
        continue;
      }
      if (book) used.add(book.key);
      result.localBook = book;
      all.push(result);
    }
    return all;
  }

  /** Two questions for all results together: the shelf may be long. */
  private async readLocalBooks(
    results: readonly BookSearchResult[],
  ): Promise<(result: BookSearchResult) => BookEntry | null> {
    const links = results.map(({ detailLink }) => detailLink).filter((link) => link !== "");
    const byLink = await this.newest(inList("link", links));
    const titles = results.map(({ title }) => plainName(title)).filter((title) => title !== "");
    const byTitle = await this.newest(inList("plain_title", titles));
    await this.attachSeries.call([...byLink, ...byTitle]);
    return (result) =>
      byLink.find(({ value }) => value.link === result.detailLink) ??
      byTitle.find(
        ({ value }) =>
          plainName(value.title) === plainName(result.title) && authorsAgree(value.authors, result.authors),
      ) ??
      null;
  }

  private async newest(filter: RecordFilter): Promise<BookEntry[]> {
    const books = await this.books.find({ filter });
    return books.sort((a, b) => b.value.updatedAt - a.value.updatedAt);
  }
}

function isNew(result: BookSearchResult, existing: readonly BookSearchResult[]): boolean {
  const { title, isbn, publisher, image, localBook } = result;
  if (title === "") return false;
  return !existing.some(
    (other) =>
      (isbn !== "" && other.isbn === isbn) ||
      (localBook !== null && other.localBook?.key === localBook.key) ||
      (haveSameNames(other, result) &&
        (publisher === "" || other.publisher !== "") &&
        (image === "" || other.image !== "")),
  );
}
