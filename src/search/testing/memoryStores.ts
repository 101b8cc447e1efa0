import { BookSearchResult } from "@/model/books/BookSearchResult";
import type { SearchSource } from "@/model/books/SearchSource";
import { register } from "@/platform/locator";
import { CrawlerApiRegistry } from "../stores/CrawlerApiRegistry";
import type { JsBookCrawlerApi } from "../stores/JsBookCrawlerApi";

type Answer = (query: string, page: number) => BookSearchResult[] | Promise<BookSearchResult[]>;

/** Puts stores in the place of the real ones that answer what a test wants. Those without an answer are closed. */
export function memoryStores() {
  const answers: Partial<Record<SearchSource, Answer>> = {};
  const asked: string[] = [];
  const get = (source: SearchSource) =>
    ({
      searchBooks: async (query, page) => {
        asked.push(`${source} ${page}`);
        const answer = answers[source];
        if (!answer) throw new Error("closed");
        return answer(query, page);
      },
      getDetail: async (found) => new BookSearchResult({ ...found, page: 99 }),
    }) as JsBookCrawlerApi;
  register(CrawlerApiRegistry, () => ({ get }) as unknown as CrawlerApiRegistry);
  return { answers, asked };
}

export function foundBook(title: string, fields: Partial<BookSearchResult> = {}): BookSearchResult {
  return new BookSearchResult({ title, ...fields });
}
