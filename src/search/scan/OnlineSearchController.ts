import { isBarcodeOfBook } from "@/model/books/isbn";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { SettingsBloc } from "@/state/SettingsBloc";
import { ViewModel } from "@/state/ViewModel";
import type { FoundBooks, SearchStatus } from "../find/BookSearchViewModel";
import { FetchBookDetailUseCase } from "../find/FetchBookDetailUseCase";
import { findOwnBooksByIsbn } from "../find/findOwnBooks";
import { MatchLocalBooksUseCase } from "../find/MatchLocalBooksUseCase";
import { SearchNextPageUseCase } from "../find/SearchNextPageUseCase";
import { defaultSearchSites } from "../stores/defaultSearchSites";

interface OnlineSearchState extends FoundBooks {
  status: SearchStatus;
}

/** So long a book's own barcode is waited for, while the camera sees only others. */
const PATIENCE_MS = 2000;

/** Finds out which book a barcode belongs to, once. */
export class OnlineSearchController extends ViewModel<OnlineSearchState> {
  private readonly readings = new Map<string, number>();
  /** Since when there are codes, but none of a book. */
  private othersSince: number | undefined;

  constructor() {
    super({ status: "initial", query: "", sitePaging: [], results: [] });
  }

  /** The codes in one picture. One counts once it was read twice: a blurred picture may say anything. */
  async read(codes: readonly string[]): Promise<OnlineSearchState | undefined> {
    for (const code of codes) this.readings.set(code, (this.readings.get(code) ?? 0) + 1);
    const code = this.choose(codes.filter((each) => each !== ""));
    return code && this.readings.get(code)! > 1 ? this.search(code) : undefined;
  }

  /** Beside the barcode of a book, there may be the price tag of a shop. */
  private choose(codes: readonly string[]): string | undefined {
    const ofBook = codes.find(isBarcodeOfBook);
    if (ofBook) this.othersSince = undefined;
    if (ofBook || codes.length === 0) return ofBook;
    this.othersSince ??= Date.now();
    return Date.now() - this.othersSince < PATIENCE_MS ? undefined : codes[0];
  }

  /** Answers with what was found; nothing when it has been asked before, or when the page has gone. */
  async search(query: string): Promise<OnlineSearchState | undefined> {
    if (this.state.status !== "initial") return undefined;
    this.setState({ status: "loading", query });
    try {
      const found = await this.find(query);
      this.setState({ ...found, status: found.results.length > 0 ? "success" : "fail" });
    } catch (error) {
      logError("The search for a barcode failed", error);
      this.setState({ status: "fail" });
    }
    return this.isActive ? this.state : undefined;
  }

  private async find(isbn: string): Promise<Omit<FoundBooks, "query">> {
    const { searchBookLanguage, searchBookType, useAdultFilter } = locate(SettingsBloc).settings;
    const sitePaging = defaultSearchSites(searchBookLanguage, searchBookType);
    const own = await findOwnBooksByIsbn(isbn);
    if (own.length > 0) return { sitePaging, results: own };

    const found = await locate(SearchNextPageUseCase).call(isbn, sitePaging, useAdultFilter);
    const results = await locate(MatchLocalBooksUseCase).call([], found.results);
    const [first, ...others] = results;
    // There is nothing to choose from, so it can be completed right away.
    const isToComplete = first && others.length === 0 && !first.localBook;
    return {
      sitePaging: found.cursors,
      results: isToComplete ? [await locate(FetchBookDetailUseCase).call(first, useAdultFilter)] : results,
    };
  }
}
