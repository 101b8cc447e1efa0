import type { SearchSource } from "@/model/books/SearchSource";
import { JsBookCrawlerApi } from "./JsBookCrawlerApi";

/** One crawler for each book store, made when it is first searched. */
export class CrawlerApiRegistry {
  private readonly crawlers = new Map<SearchSource, JsBookCrawlerApi>();

  get(source: SearchSource, useAdultFilter: boolean): JsBookCrawlerApi {
    const crawler = this.crawlers.get(source) ?? new JsBookCrawlerApi(source);
    this.crawlers.set(source, crawler);
    crawler.useAdultFilter = useAdultFilter;
    return crawler;
  }
}
