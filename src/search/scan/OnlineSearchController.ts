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

/** Finds out which book a barcode belongs to, once. */
export class OnlineSearchController extends ViewModel<OnlineSearchState> {
  private readonly readings = new Map<string, number>();

  constructor() {
    super({ status: "initial", query: "", sitePaging: [], results: [] });
  }

  /** A code that the camera saw. It counts once it was read twice: a blurred picture may say anything. */
  async read(code: string): Promise<OnlineSearchState | undefined> {
    const times = (this.readings.get(code) ?? 0) + 1;
    this.readings.set(code, times);
    return code !== "" && times > 1 ? this.search(code) : undefined;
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
