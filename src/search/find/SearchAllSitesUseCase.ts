import { locate } from "@/platform/locator";
import { logDebug } from "@/platform/log";
import { CrawlerApiRegistry } from "../stores/CrawlerApiRegistry";
import type { SearchSiteCursor } from "../stores/SearchSiteCursor";
import { mergeResults } from "./mergeResults";
import type { SearchPageResult } from "./SearchNextPageUseCase";
import { searchSite } from "./searchSite";

/** Asks all groups of stores at once, and lists a book once that several of them have. */
export class SearchAllSitesUseCase {
  constructor(private readonly crawlers = locate(CrawlerApiRegistry)) {}

  async call(
    query: string,
    cursors: readonly SearchSiteCursor[],
    useAdultFilter: boolean,
  ): Promise<SearchPageResult> {
    const answers = await Promise.all(
      cursors.map((cursor) => searchSite(this.crawlers, cursor, query, useAdultFilter)),
    );
    const failCount = answers.filter(({ hasFailed }) => hasFailed).length;
    logDebug(`All complete ... successCount = ${answers.length - failCount}, failCount = ${failCount}`);
    return {
      cursors: answers.map(({ cursor }) => cursor),
      results: mergeResults(answers.map(({ results }) => results)),
      failCount,
    };
  }
}
