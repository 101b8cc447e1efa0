import type { BookSearchResult } from "@/model/books/BookSearchResult";
import { locate } from "@/platform/locator";
import { CrawlerApiRegistry } from "../stores/CrawlerApiRegistry";

/** Completes a result from the store's pages about the book. */
export class FetchBookDetailUseCase {
  constructor(private readonly crawlers = locate(CrawlerApiRegistry)) {}

  async call(result: BookSearchResult, useAdultFilter: boolean): Promise<BookSearchResult> {
    return result.source ? this.crawlers.get(result.source, useAdultFilter).getDetail(result) : result;
  }
}
