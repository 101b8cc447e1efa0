import { askStore, type StoreAnswer, type StoreRequest } from "@/cloud/askStore";
import { BookSearchResult } from "@/model/books/BookSearchResult";
import type { SearchSource } from "@/model/books/SearchSource";
import { isJsonMap } from "@/model/JsonMap";
import { locate } from "@/platform/locator";
import { logDebug, logError } from "@/platform/log";
import { RepoException } from "@/storage/RepoException";
import { escapeJsString } from "../scripts/escapeJsString";
import { JsEngineService } from "../scripts/JsEngineService";
import { cleanTitle } from "./cleanTitle";
import { decodeByContentType } from "./decodeByContentType";
import { JsScriptLoader } from "./JsScriptLoader";
import { type PreSearchRequest, readHeaders, readParserApiConfig } from "./ParserApiConfig";
import { parserScripts } from "./parserScripts";
import { postFetch } from "./postFetch";

/** Some stores answer phones only. */
const USER_AGENT =
  "Mozilla/5.0 (Linux; Android 10; K) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/122.0.0.0 Mobile Safari/537.36";
const MOST_RETRIES = 3;
/** No store has more on a page. */
const MOST_RESULTS = 100;
const RETRY_AFTER_MS = 200;

const quoted = (text: string) => `"${escapeJsString(text)}"`;

/** Searches one book store, as its two scripts say. */
export class JsBookCrawlerApi {
  useAdultFilter = false;
  private config = readParserApiConfig({});
  private scripts: { list: string; detail: string } | undefined;
  private cookie = "";
  private searchUrl = "";
  private ready: Promise<void> | undefined;

  constructor(
    private readonly source: SearchSource,
    private readonly loader = locate(JsScriptLoader),
    private readonly engine = locate(JsEngineService),
    private readonly ask = askStore,
  ) {}

  /** One page of results, from 1. Fails when the store can't be reached or its answer can't be read. */
  async searchBooks(query: string, page: number): Promise<BookSearchResult[]> {
    if (query === "") return [];
    await this.preload();
    const results = await this.fetchSearchPage(query, page);
    return results
      .map((result) => result.copyWith({ source: this.source, title: cleanTitle(result.title, this.config) }))
      .filter(({ title, authors, publisher }) => title !== "" || authors.length > 0 || publisher !== "");
  }

  /** Completes a result from the store's pages about the book. What can't be had stays as the list told it. */
  async getDetail(result: BookSearchResult): Promise<BookSearchResult> {
    let detailed = result;
    try {
      await this.preload();
      for (const [index, link] of result.detailLinks.entries()) {
        const isForReaders = index === 0 && this.config.isFirstDetailForReaders;
        if (link !== "" && !isForReaders) detailed = await this.getDetailAt(detailed, link, index);
      }
    } catch (error) {
      logError("getDetail() error = ", error);
    }
    return detailed;
  }

  private preload(): Promise<void> {
    this.ready ??= this.prepare().catch((error) => {
      // The next search tries again.
      this.ready = undefined;
      logError("[JsBookCrawlerApi] script preload failed: ", error);
      throw error;
    });
    return this.ready;
  }

  private async prepare(): Promise<void> {
    const { list, detail } = parserScripts[this.source];
    void this.loader.update([list, detail]);
    this.scripts = { list: await this.loader.load(list), detail: await this.loader.load(detail) };
    const config = await this.call("list", 'typeof getApiConfig === "function" ? getApiConfig() : "null"');
    this.config = readParserApiConfig(readMap(config) ?? {});
    const { preSearchRequest } = this.config;
    if (preSearchRequest) this.cookie = await this.runPreSearchRequest(preSearchRequest);
  }

  private async runPreSearchRequest({ url, extractCookie: rule }: PreSearchRequest): Promise<string> {
    try {
      const { headers } = await this.request({ url, headers: { "User-Agent": USER_AGENT } });
      if (!rule) return "";
      // In the engine, where a pattern that never comes to an end does no harm.
      const text = quoted(headers.get(rule.headerName) ?? "");
      const found = await this.call(
        "list",
        `JSON.stringify(new RegExp(${quoted(rule.pattern)}).exec(${text}))`,
      );
      const groups: (string | null)[] | null = JSON.parse(found ?? "null");
      if (!groups) return "";
      return rule.cookieTemplate.replace(/\{(\d+)\}/g, (place, number) =>
        number > 0 && number < groups.length ? (groups[number] ?? "") : place,
      );
    } catch (error) {
      logError("[JsBookCrawlerApi] preSearchRequest error: ", error);
      return "";
    }
  }

  private async getRequestHeaders(): Promise<Record<string, string>> {
    const own = readHeaders(
      readMap(
        await this.call("list", 'typeof getRequestHeaders === "function" ? getRequestHeaders() : "null"'),
      ),
    );
    return { "User-Agent": USER_AGENT, ...own, ...(this.cookie && { Cookie: this.cookie }) };
  }

  private async fetchSearchPage(query: string, page: number): Promise<BookSearchResult[]> {
    const url = (await this.call("list", `getSearchUrl(${quoted(query)}, ${page})`)) ?? "";
    // The script knows of no further page.
    if (url === "" && page > 1) return [];
    this.searchUrl = url;
    const headers = await this.getRequestHeaders();
    const answer = await this.request({ url, headers });
    if (answer.status !== 200) {
      throw new RepoException("201", `REQUEST : ${url}, HTTP_CODE : ${answer.status}`);
    }
    return this.parseListWithFallback(decodeByContentType(answer));
  }

  private async parseListWithFallback(html: string): Promise<BookSearchResult[]> {
    const list = await this.parseBookList(html);
    if (list.length > 0 || !this.config.parseDetailOnEmptyList) return list;
    const script = (await this.call("list", "typeof parseBookDetail")) === "function" ? "list" : "detail";
    const found = await this.call(script, `parseBookDetail(${quoted(html)}, 1)`);
    const book = readMap(found);
    return book ? [BookSearchResult.fromJson(book)] : [];
  }

  private async parseBookList(html: string): Promise<BookSearchResult[]> {
    const usesFilter = this.config.supportsAdultFilter && this.useAdultFilter;
    const answer = await this.call("list", `parseBookList(${quoted(html)}, ${usesFilter})`);
    logDebug(() => `[JsBookCrawlerApi] parseBookList result: ${answer?.slice(0, 400)}`);
    // A script that can't read the page is not one that found nothing: another store of the group may know more.
    if (answer === null) throw new RepoException("201", `UNREADABLE : ${this.searchUrl}`);
    const books: unknown = JSON.parse(answer);
    return Array.isArray(books)
      ? books.slice(0, MOST_RESULTS).filter(isJsonMap).map(BookSearchResult.fromJson)
      : [];
  }

  private async getDetailAt(
    result: BookSearchResult,
    link: string,
    index: number,
  ): Promise<BookSearchResult> {
    const headers = await this.getRequestHeaders();
    if (this.config.addRefererOnDetailHeader) headers.Referer = this.searchUrl;
    Object.assign(headers, this.config.detailRequestHeaders);
    if (index > 0) headers.Referer = result.detailLink;

    let answer = await this.request({ url: link, headers });
    for (let retry = 1; answer.status === 503 && retry <= MOST_RETRIES; retry++) {
      logDebug(`상세 페이지 재시도 (${retry}/${MOST_RETRIES}): ${link}`);
      await new Promise((resolve) => setTimeout(resolve, RETRY_AFTER_MS));
      answer = await this.request({ url: link, headers });
    }
    if (answer.status !== 200) return result;
    const page = decodeByContentType(answer);
    const found = readMap(await this.call("detail", `parseBookDetail(${quoted(page)}, ${index + 1})`));
    if (!found) return result;
    const book = await postFetch(found, {
      ask: ({ headers, ...request }) =>
        this.request({ ...request, headers: { "User-Agent": USER_AGENT, ...headers } }),
      parse: (callback, text) => this.call("detail", `${callback}(${quoted(text)})`),
    });
    const detail = BookSearchResult.fromJson(book).fillMissingFrom(result);
    return Object.assign(detail, { source: result.source, localBook: result.localBook });
  }

  private request(request: StoreRequest): Promise<StoreAnswer> {
    return this.ask(request, this.config.networkTimeoutInSeconds * 1000);
  }

  /** Null for a script that failed, and for one that answers nothing. */
  private async call(script: "list" | "detail", call: string): Promise<string | null> {
    const answer = await this.engine.callParseFunction(this.scripts![script], call);
    return answer === null || answer === "" || answer === "null" || answer === "undefined" ? null : answer;
  }
}

function readMap(answer: string | null): Record<string, unknown> | null {
  try {
    const value: unknown = JSON.parse(answer ?? "null");
    return isJsonMap(value) ? value : null;
  } catch (error) {
    logDebug(`[JsBookCrawlerApi] json error: ${error}`);
    return null;
  }
}
