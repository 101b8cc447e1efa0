import { BookSearchResult } from "@/model/books/BookSearchResult";
import { isSameBook } from "@/model/books/sameBook";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import type { BookChange } from "@/state/followBooks";
import { SettingsBloc } from "@/state/SettingsBloc";
import { ViewModel } from "@/state/ViewModel";
import { BookRepo } from "@/storage/books/BookRepo";
import { defaultSearchSites } from "../stores/defaultSearchSites";
import type { SearchSiteCursor } from "../stores/SearchSiteCursor";
import { findOwnBooks } from "./findOwnBooks";
import { MatchLocalBooksUseCase } from "./MatchLocalBooksUseCase";
import { SearchAllSitesUseCase } from "./SearchAllSitesUseCase";
import { SearchNextPageUseCase } from "./SearchNextPageUseCase";

export type SearchStatus = "initial" | "loading" | "success" | "fail";

/** What a search has found so far, and how it goes on. */
export interface FoundBooks {
  query: string;
  sitePaging: readonly SearchSiteCursor[];
  results: readonly BookSearchResult[];
}

export interface BookSearchState extends FoundBooks {
  status: SearchStatus;
  /** An ISBN is looked for in one store after the other, words in all at once. */
  searchType: "text" | "isbn";
  /** The last page brought nothing new. */
  endReached: boolean;
  /** How many groups of stores gave no answer to the last question. */
  failCount: number;
}

type Search = FoundBooks & Pick<BookSearchState, "searchType">;

interface BookSearchOptions {
  /** What a barcode led to. */
  found?: FoundBooks;
  /** Whether the reader's own books are searched, too, if he wants that at all. */
  includesMyBooks?: boolean;
}

/** The search in the book stores, and in the reader's own books beside it. */
export class BookSearchViewModel extends ViewModel<BookSearchState> {
  private readonly includesMyBooks: boolean;

  constructor({ found, includesMyBooks = true }: BookSearchOptions = {}) {
    super({
      query: "",
      results: [],
      sitePaging: [],
      ...found,
      status: found ? "success" : "initial",
      searchType: found ? "isbn" : "text",
      endReached: false,
      failCount: 0,
    });
    this.includesMyBooks = includesMyBooks;
  }

  override start(): void {
    this.own(locate(BookRepo).changes.listen((change) => this.follow(change)));
  }

  /** Searches for something new, or for more of the same. */
  async search(query = this.state.query): Promise<void> {
    const { state } = this;
    const isSame = query === state.query;
    if (query.trim() === "" || (isSame && state.status === "loading")) return;
    // Where no store has found anything, the same question is a new try: also for those that didn't answer.
    const goesOn = isSame && state.results.some(({ source }) => source);
    await this.run({
      query,
      results: isSame ? state.results : [],
      sitePaging: goesOn ? state.sitePaging : defaultSites(),
      // An ISBN that was typed over is a search for words again.
      searchType: isSame ? state.searchType : "text",
    });
  }

  /** Asks other stores the same, once the settings name them. */
  async changeSites(): Promise<void> {
    const { query, searchType } = this.state;
    if (query !== "") await this.run({ query, results: [], sitePaging: defaultSites(), searchType });
  }

  /** The reader has added it, and may have changed its names. */
  markAsMine(result: BookSearchResult, localBook: NonNullable<BookSearchResult["localBook"]>): void {
    this.setState({
      results: this.state.results.map((each) => (each === result ? withLocalBook(each, localBook) : each)),
    });
  }

  private async run(search: Search): Promise<void> {
    this.setState({ ...search, status: "loading", endReached: false, failCount: 0 });
    try {
      await this.latest(
        "search",
        () => this.ask(search),
        (found) => this.setState(found),
      );
    } catch (error) {
      logError("The search failed", error);
      this.setState({
        status: this.state.results.length > 0 ? "success" : "fail",
        endReached: true,
        failCount: 1,
      });
    }
  }

  private async ask({ query, sitePaging, results, searchType }: Search): Promise<Partial<BookSearchState>> {
    // They are there at once, also without a network, and nothing else keeps the phone busy until then.
    const known = results.length > 0 ? results : await this.findOwnBooks(query);
    const isOvertaken = this.state.sitePaging !== sitePaging;
    if (isOvertaken) return {};
    this.setState({ results: known });

    const sites = searchType === "isbn" ? locate(SearchNextPageUseCase) : locate(SearchAllSitesUseCase);
    const { useAdultFilter } = locate(SettingsBloc).settings;
    const found = await sites.call(query, sitePaging, useAdultFilter);
    // Some may have been marked meanwhile.
    const shown = this.state.results;
    const all = await locate(MatchLocalBooksUseCase).call(shown, found.results);
    return {
      status: all.length > 0 ? "success" : "fail",
      results: all,
      sitePaging: found.cursors,
      endReached: all.length === shown.length,
      failCount: found.failCount,
    };
  }

  private async findOwnBooks(query: string): Promise<BookSearchResult[]> {
    if (!this.includesMyBooks || !locate(SettingsBloc).settings.searchBookIncludeMyBooks) return [];
    return findOwnBooks(query).catch((error) => {
      logError("The reader's own books can't be searched", error);
      return [];
    });
  }

  /** A book that is added marks its result; one that is deleted takes the mark away. */
  private follow({ type, record }: BookChange): void {
    if (!record) return;
    const results = this.state.results.map((result) => {
      const isMarked = result.localBook?.key === record.key;
      if (type === "delete") return isMarked ? withLocalBook(result, null) : result;
      const isAdded = type === "add" && isSameBook(result, record.value);
      return isMarked || isAdded ? withLocalBook(result, record) : result;
    });
    if (results.some((result, index) => result !== this.state.results[index])) this.setState({ results });
  }
}

function withLocalBook(result: BookSearchResult, localBook: BookSearchResult["localBook"]): BookSearchResult {
  return new BookSearchResult({ ...result, localBook });
}

function defaultSites(): SearchSiteCursor[] {
  const { searchBookLanguage, searchBookType } = locate(SettingsBloc).settings;
  return defaultSearchSites(searchBookLanguage, searchBookType);
}
