import { expect, test } from "vitest";
import { BookSearchResult } from "@/model/books/BookSearchResult";
import { ScriptTimeoutError } from "../scripts/JsEngineService";
import { memoryCrawler } from "../testing/memoryCrawler";

const list = (extra = "") => `
  function getSearchUrl(query, page) { return "https://store.example/find?q=" + encodeURIComponent(query) + "&p=" + page; }
  function parseBookList(html, adult) {
    if (html === "robot check") throw new Error("no result page");
    return JSON.stringify(querySelectorAll(html, "li", "text").map((title) => ({ title, isbn: String(adult), detail_link_list: ["http://store.example/1", "https://store.example/2"] })));
  }
  ${extra}`;
const config = (values: object) => `const getApiConfig = () => '${JSON.stringify(values)}';`;
const detail = `
  function parseBookDetail(html, number) {
    return html ? JSON.stringify({ publisher: html, page: number, description: "" }) : "null";
  }`;

const crawl = (answer: Parameters<typeof memoryCrawler>[1], extra = "", detailScript = detail) =>
  memoryCrawler("goodreadsBookCrawlerApi", answer, {
    goodreads_list_parser: list(extra),
    goodreads_detail_parser: detailScript,
  });

test("titles lose what stores add in brackets, and nothing else", async () => {
  const titles = async (extra = "") => {
    const page = "<li>Dune (Book 1) Messiah</li><li>(Sic)</li><li>Emma [eBook]</li><li> </li>";
    return (await crawl(() => page, extra).searchBooks("x", 1)).map(({ title }) => title);
  };
  expect(await titles()).toEqual(["Dune Messiah", "(Sic)", "Emma"]);
  expect(
    await titles(config({ removeParenthesesInTitle: false, removeSquareBracketsInTitle: false })),
  ).toEqual(["Dune (Book 1) Messiah", "(Sic)", "Emma [eBook]"]);
});

test("what can't be read is a failure, and nothing found is none", async () => {
  expect(
    await crawl(() => "<p>Nothing</p>", config({ parseDetailOnEmptyList: false })).searchBooks("x", 1),
  ).toEqual([]);
  await expect(crawl(() => "robot check").searchBooks("x", 1)).rejects.toThrow("UNREADABLE");
  const scripts = { goodreads_list_parser: list("const getRequestHeaders = () => { while (true) {} };") };
  const hanging = memoryCrawler("goodreadsBookCrawlerApi", () => "<li>Emma</li>", scripts, 100);
  await expect(hanging.searchBooks("x", 1)).rejects.toThrow(ScriptTimeoutError);
  await expect(crawl(() => ({ status: 403, content: "<li>Emma</li>" })).searchBooks("x", 1)).rejects.toThrow(
    "403",
  );
  // A search for an ISBN that led straight to the book.
  expect(await crawl(() => "Harbour Press").searchBooks("x", 1)).toMatchObject([
    { publisher: "Harbour Press" },
  ]);
});

test("the adult filter holds from the first search on, where the store has one", async () => {
  const found = async (extra: string) => {
    const crawler = crawl(() => "<li>Emma</li>", extra);
    crawler.useAdultFilter = true;
    return (await crawler.searchBooks("x", 1))[0]?.isbn;
  };
  expect(await found(config({ supportsAdultFilter: true }))).toBe("true");
  expect(await found("")).toBe("false");
});

test("a store is asked as its script says, with the cookie of its front page", async () => {
  const asked: { url: string; headers?: Record<string, string> }[] = [];
  const answer = (request: (typeof asked)[0]) => {
    asked.push(request);
    return request.url.endsWith("/start")
      ? { headers: { "Set-Cookie": "id=42; path=/, lang=ko" } }
      : { content: "<li>Emma</li>" };
  };
  const rule = {
    headerName: "set-cookie",
    pattern: "id=(\\\\d+).*lang=(\\\\w+)",
    cookieTemplate: "l={2}; i={1}; {9}",
  };
  const extra = `${config({
    addRefererOnDetailHeader: true,
    preSearchRequest: { url: "https://store.example/start", extractCookie: rule },
  })} const getRequestHeaders = () => JSON.stringify({ Accept: "text/html" });`;
  const crawler = crawl(answer, extra);
  const [emma] = await crawler.searchBooks("a&b", 2);
  await crawler.searchBooks("next", 1);
  await crawler.getDetail(emma!);
  expect(asked.map(({ url }) => url)).toEqual([
    "https://store.example/start",
    "https://store.example/find?q=a%26b&p=2",
    "https://store.example/find?q=next&p=1",
    "https://store.example/1",
    "https://store.example/2",
  ]);
  expect(asked[1]!.headers).toMatchObject({ Accept: "text/html", Cookie: "l=ko; i=42; {9}" });
  expect(asked.map(({ headers }) => headers?.Referer).slice(3)).toEqual([
    "https://store.example/find?q=next&p=1",
    "https://store.example/1",
  ]);
});

test("the pages of a book complete what the list told, and never spoil it", async () => {
  const listed = new BookSearchResult({ title: "Emma", page: 300, detailLinks: ["https://store.example/1"] });
  let refusals = 3;
  const busy = crawl(() => (refusals-- > 0 ? { status: 503 } : "Harbour Press"));
  expect(await busy.getDetail(listed)).toMatchObject({ title: "Emma", page: 1, publisher: "Harbour Press" });
  for (const answer of [{ status: 503 }, { status: 404, content: "x" }, ""]) {
    expect(await crawl(() => answer).getDetail(listed)).toEqual(listed);
  }
  const unreachable = crawl(() => {
    throw new Error("No network");
  });
  expect(await unreachable.getDetail(listed)).toEqual(listed);
});

test("words that come later are fetched, too", async () => {
  const script = `
    const parseBookDetail = () => JSON.stringify({ title: "Emma", publisher: "P", _post_fetch: { url: "https://store.example/more", body: "id=1" } });
    const parsePostResponse = (text) => JSON.stringify({ description: text, publisher: "", categories: [] });`;
  const listed = new BookSearchResult({ detailLinks: ["https://store.example/1"], categories: ["Novel"] });
  const answer = ({ method }: { method?: string }) => (method === "POST" ? 'A "long" story' : "page");
  expect(await crawl(answer, "", script).getDetail(listed)).toMatchObject({
    title: "Emma",
    publisher: "P",
    description: 'A "long" story',
    categories: ["Novel"],
  });
  const failing = ({ method }: { method?: string }) => (method === "POST" ? { status: 500 } : "page");
  expect(await crawl(failing, "", script).getDetail(listed)).toMatchObject({
    title: "Emma",
    description: "",
  });
});

test("pages are read in the charset they were written in", async () => {
  // "책" in EUC-KR, and "本" in EUC-JP.
  const page = (...letter: number[]) => new Uint8Array([...new TextEncoder().encode("<li>"), ...letter]);
  const title = async (type: string, content: Uint8Array) =>
    (await crawl(() => ({ headers: { "Content-Type": type }, content })).searchBooks("x", 1))[0]?.title;
  expect(await title("text/html; charset=EUC-KR", page(0xc3, 0xa5))).toBe("책");
  expect(await title("text/html;charset=EUC-JP", page(0xcb, 0xdc))).toBe("本");
  expect(await title("text/html", new TextEncoder().encode("<li>本"))).toBe("本");
  // One letter was cut in two: the others stay.
  expect(await title("text/html; charset=EUC-KR", page(0xc3, 0xa5, 0xc3))).toBe("책\ufffd");
  expect(await title("text/html; charset=utf-8", page(0xe6, 0x9c, 0xac, 0xe6))).toBe("本\ufffd");
  expect(await title("text/html", page(0xe6, 0x9c, 0xac, 0xe6))).toBe("本\ufffd");
  expect(await title("text/html; charset=unheard-of", page(0xe9))).toBe("é");
});
