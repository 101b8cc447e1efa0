import type { BookSearchResult } from "@/model/books/BookSearchResult";
import { locate } from "@/platform/locator";
import { CrawlerApiRegistry } from "../stores/CrawlerApiRegistry";
import type { SearchSiteCursor } from "../stores/SearchSiteCursor";
import { searchSite } from "./searchSite";

export interface SearchPageResult {
  /** Where the next page goes on. */
  cursors: SearchSiteCursor[];
  results: BookSearchResult[];
  /** How many groups of stores gave no answer. */
  failCount: number;
}

/** Asks one group of stores after the other, until one has the book: for a search by ISBN. */
export class SearchNextPageUseCase {
  constructor(private readonly crawlers = locate(CrawlerApiRegistry)) {}

  async call(
    query: string,
    cursors: readonly SearchSiteCursor[],
    useAdultFilter: boolean,
  ): Promise<SearchPageResult> {
    const next = [...cursors];
    let failCount = 0;
    for (const [index, cursor] of cursors.entries()) {
      const answer = await searchSite(this.crawlers, cursor, query, useAdultFilter);
      next[index] = answer.cursor;
      if (answer.hasFailed) failCount++;
      if (answer.results.length > 0) return { cursors: next, results: answer.results, failCount };
    }
    return { cursors: next, results: [], failCount };
  }
}
