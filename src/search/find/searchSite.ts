import type { BookSearchResult } from "@/model/books/BookSearchResult";
import { logError } from "@/platform/log";
import { ScriptTimeoutError } from "../scripts/JsEngineService";
import type { CrawlerApiRegistry } from "../stores/CrawlerApiRegistry";
import { nextSiteIndex, type SearchSiteCursor } from "../stores/SearchSiteCursor";

export interface SiteAnswer {
  /** Where the search goes on. */
  cursor: SearchSiteCursor;
  results: BookSearchResult[];
  /** No store of the group answered. */
  hasFailed: boolean;
}

/** One page of what a group of stores has. When a store fails, the next one of the group is asked at once. */
export async function searchSite(
  crawlers: CrawlerApiRegistry,
  cursor: SearchSiteCursor,
  query: string,
  useAdultFilter: boolean,
): Promise<SiteAnswer> {
  let current = cursor;
  for (let tries = 0; tries < cursor.sources.length; tries++) {
    try {
      const { sources, index, page, count } = current;
      const results = await crawlers.get(sources[index]!, useAdultFilter).searchBooks(query, page);
      const next = { ...current, page: page + 1, count: count + results.length };
      return { cursor: next, results, hasFailed: false };
    } catch (error) {
      logError("catchError() e = ", error);
      current =
        error instanceof ScriptTimeoutError
          ? withoutStore(current)
          : { ...current, index: nextSiteIndex(current), page: 1 };
    }
  }
  return { cursor: current, results: [], hasFailed: cursor.sources.length > 0 };
}

/** A store whose script hangs keeps all others waiting: it is asked no more in this search. */
function withoutStore(cursor: SearchSiteCursor): SearchSiteCursor {
  const sources = cursor.sources.toSpliced(cursor.index, 1);
  return { ...cursor, sources, index: cursor.index < sources.length ? cursor.index : 0, page: 1 };
}
