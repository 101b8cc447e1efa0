import type { BookModel } from "@/model/books/BookModel";
import type { BookSearchResult } from "@/model/books/BookSearchResult";
import { barcodeOfIsbn } from "@/model/books/isbn";
import { authorsAgree, plainName } from "@/model/books/sameBook";
import { locate } from "@/platform/locator";
import { textToSearch } from "@/text/textToSearch";
import { SearchAllSitesUseCase } from "../find/SearchAllSitesUseCase";
import { SearchNextPageUseCase, type SearchPageResult } from "../find/SearchNextPageUseCase";
import type { SearchSiteCursor } from "../stores/SearchSiteCursor";

type Named = Pick<BookModel, "title" | "authors" | "isbn">;

/** Finds a book with a cover in the stores: by its ISBN, else by its title and authors. Never that of another book. */
export class FindCoverUseCase {
  constructor(
    private readonly searchNextPage = locate(SearchNextPageUseCase),
    private readonly searchAllSites = locate(SearchAllSitesUseCase),
  ) {}

  /** Nothing when no store has one; fails when none has answered. */
  async call(
    book: Named,
    sites: readonly SearchSiteCursor[],
    useAdultFilter: boolean,
  ): Promise<BookSearchResult | undefined> {
    const isbn = barcodeOfIsbn(book.isbn);
    const hasTitle = (result: BookSearchResult) =>
      titleOf(result) === titleOf(book) && authorsAgree(result.authors, book.authors);
    const isSame = (result: BookSearchResult) =>
      result.isbn !== "" && isbn !== "" ? barcodeOfIsbn(result.isbn) === isbn : hasTitle(result);
    const coverIn = ({ results }: SearchPageResult) =>
      results.find((result) => (result.detailImage || result.image) !== "" && isSame(result));

    const byIsbn = isbn === "" ? undefined : await this.searchNextPage.call(isbn, sites, useAdultFilter);
    const found = byIsbn && coverIn(byIsbn);
    if (found || titleOf(book) === "") return found;
    const byTitle = await this.searchAllSites.call(book.title, sites, useAdultFilter);
    if (byTitle.failCount === sites.length) throw new Error("No book store has answered");
    return coverIn(byTitle);
  }
}

const titleOf = ({ title }: Pick<Named, "title">) => textToSearch(plainName(title));
