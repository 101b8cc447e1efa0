import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import type { BookSearchResult } from "@/model/books/BookSearchResult";
import { locate, resetLocator } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import type { BookRepo } from "@/storage/books/BookRepo";
import { memoryServices } from "@/storage/testing/memoryServices";
import { OnlineSearchController } from "../scan/OnlineSearchController";
import { ScriptTimeoutError } from "../scripts/JsEngineService";
import { defaultSearchSites } from "../stores/defaultSearchSites";
import { newCursor } from "../stores/SearchSiteCursor";
import { foundBook, memoryStores } from "../testing/memoryStores";
import { BookSearchViewModel } from "./BookSearchViewModel";
import { findOwnBooks } from "./findOwnBooks";
import { MatchLocalBooksUseCase } from "./MatchLocalBooksUseCase";
import { SearchAllSitesUseCase } from "./SearchAllSitesUseCase";
import { SearchNextPageUseCase } from "./SearchNextPageUseCase";

let books: BookRepo;
let stores: ReturnType<typeof memoryStores>["answers"];
let asked: string[];

const titles = (results: readonly BookSearchResult[]) => results.map(({ title }) => title);
const own = (title: string, fields: Partial<BookModel> = {}) =>
  books.addNew(Object.assign(new BookModel(title), fields), { key: title });

beforeEach(async () => {
  ({ books } = await memoryServices());
  ({ answers: stores, asked } = memoryStores());
  vi.spyOn(console, "error").mockImplementation(() => {});
});
afterEach(() => resetLocator());

test("all groups are asked at once, and another store stands in for one that fails", async () => {
  stores.goodreadsBookCrawlerApi = () => [foundBook("A1"), foundBook("A2"), foundBook("A3")];
  stores.aladinSearchBookOpenApi = () => [foundBook("B1")];
  const cursors = [
    newCursor("goodreadsBookCrawlerApi"),
    { ...newCursor("aladinBookCrawlerApi", "aladinSearchBookOpenApi"), page: 4 },
    newCursor("ridiSearchBookApi"),
  ];
  const found = await locate(SearchAllSitesUseCase).call("x", cursors, true);
  expect(titles(found.results)).toEqual(["A1", "B1", "A2", "A3"]);
  expect(found.failCount).toBe(1);
  expect(found.cursors).toMatchObject([
    { page: 2, count: 3 },
    { index: 1, page: 2, count: 1 },
    { index: 0, page: 1, count: 0 },
  ]);
  expect(asked).toContain("aladinSearchBookOpenApi 1");

  asked.length = 0;
  const next = await locate(SearchNextPageUseCase).call("x", found.cursors.toReversed(), true);
  expect(titles(next.results)).toEqual(["B1"]);
  expect(asked).toEqual(["ridiSearchBookApi 1", "aladinSearchBookOpenApi 2"]);
});

test("a book that several stores have is listed once, where its richest form was found", async () => {
  stores.goodreadsBookCrawlerApi = () => [
    foundBook("Tide: Tables", { authors: ["A, B"], isbn: "1" }),
    foundBook("Emma"),
  ];
  stores.ridiSearchBookApi = () => [
    foundBook("Tide-Tables", { authors: ["A B"], image: "https://x/1.jpg" }),
    foundBook("emma"),
    foundBook("Emma"),
  ];
  const cursors = [newCursor("goodreadsBookCrawlerApi"), newCursor("ridiSearchBookApi")];
  const { results } = await locate(SearchAllSitesUseCase).call("x", cursors, true);
  expect(titles(results)).toEqual(["Tide-Tables", "Emma", "emma"]);
});

test("a store whose script ran out of time is asked no more in this search", async () => {
  stores.goodreadsBookCrawlerApi = () => {
    throw new ScriptTimeoutError();
  };
  stores.ridiSearchBookApi = (_, page) => (page > 1 ? [] : [foundBook("Emma")]);
  const sites = locate(SearchAllSitesUseCase);
  const groups = [
    newCursor("goodreadsBookCrawlerApi", "ridiSearchBookApi"),
    newCursor("goodreadsBookCrawlerApi"),
  ];
  const first = await sites.call("x", groups, true);
  expect([titles(first.results), first.failCount]).toEqual([["Emma"], 1]);
  const second = await sites.call("x", first.cursors, true);
  expect([second.results, second.failCount]).toEqual([[], 0]);
  expect(asked).toEqual([
    "goodreadsBookCrawlerApi 1",
    "goodreadsBookCrawlerApi 1",
    "ridiSearchBookApi 1",
    "ridiSearchBookApi 2",
  ]);
});

test("results are matched with the shelf: by their link, else by title and authors", async () => {
  await own("Emma", { authors: ["Jane Austen"], link: "https://store/1" });
  await own("It");
  await own("Little It");
  const match = (...results: BookSearchResult[]) => locate(MatchLocalBooksUseCase).call([], results);
  const matched = await match(
    foundBook("Emma, annotated", { detailLinks: ["https://store/1"] }),
    foundBook("Emma", { authors: ["Jane Austen"] }),
    foundBook("Emma", { authors: ["Somebody Else"] }),
    foundBook("It", { authors: ["S. K."] }),
    foundBook(""),
  );
  expect(matched.map(({ title, authors, localBook }) => [title, authors[0], localBook?.key])).toEqual([
    ["Emma, annotated", undefined, "Emma"],
    ["Emma", "Somebody Else", undefined],
    ["It", "S. K.", "It"],
  ]);
});

test("the reader's own books stand there before any store has answered, and the next page follows", async () => {
  await own("My Tides");
  await own("Emma", { authors: ["Max Tides"] });
  let answer = (_: BookSearchResult[]) => {};
  stores.goodreadsBookCrawlerApi = () => new Promise((resolve) => (answer = resolve));
  stores.openLibrarySearchBookOpenApi = (_, page) =>
    page > 1 ? [] : [foundBook("My Tides"), foundBook("Spring Tides")];

  const search = new BookSearchViewModel();
  search.start();
  const searched = search.search("tides");
  await vi.waitFor(() => expect(search.state.results).toHaveLength(2));
  expect(search.state.status).toBe("loading");
  await search.search("tides");
  answer([foundBook("Neap Tides")]);
  await searched;
  expect(titles(search.state.results)).toEqual(["Emma", "My Tides", "Neap Tides", "Spring Tides"]);

  const added = await books.addNew(new BookModel("Neap Tides"), { key: "neap" });
  expect(search.state.results[2]!.localBook?.key).toBe("neap");
  await books.delete(added, { delta: null });
  expect(search.state.results[2]!.localBook).toBeNull();

  stores.goodreadsBookCrawlerApi = () => [foundBook("Neap Tides")];
  await search.search();
  expect(search.state).toMatchObject({ status: "success", endReached: true });
  expect(search.state.results).toHaveLength(4);
  search.dispose();
});

test("another search drops the one that is still running, and says when nothing answers", async () => {
  let answer = (_: BookSearchResult[]) => {};
  stores.goodreadsBookCrawlerApi = (query) =>
    query === "old" ? new Promise((resolve) => (answer = resolve)) : [foundBook("New")];
  const search = new BookSearchViewModel();
  const old = search.search("old");
  await vi.waitFor(() => expect(asked).toHaveLength(2));
  await search.search("new");
  answer([foundBook("Old")]);
  await old;
  expect(search.state).toMatchObject({ query: "new", status: "success", failCount: 1 });
  expect(titles(search.state.results)).toEqual(["New"]);

  delete stores.goodreadsBookCrawlerApi;
  delete stores.openLibrarySearchBookOpenApi;
  await search.search("nowhere");
  expect(search.state).toMatchObject({ status: "fail", failCount: 2, results: [] });

  stores.openLibrarySearchBookOpenApi = () => {
    throw new ScriptTimeoutError();
  };
  await search.search("slow");
  stores.openLibrarySearchBookOpenApi = () => [foundBook("Slow")];
  await search.search();
  expect(titles(search.state.results)).toEqual(["Slow"]);
});

test("a barcode that was read twice leads to one search: on the shelf, then in the stores", async () => {
  await own("Emma", { isbn: "0-14-143958-0" });
  const scan = async (code: string) => {
    const search = new OnlineSearchController();
    const read = () => search.read([code]);
    const answers = [await read(), ...(await Promise.all([read(), read()]))];
    return answers.filter((answer) => answer !== undefined);
  };
  await own("Without");
  expect(await scan("9780141439587")).toMatchObject([{ status: "success", results: [{ title: "Emma" }] }]);
  expect(titles(await findOwnBooks("978-0-14-143958-7"))).toEqual(["Emma"]);
  expect(titles(await findOwnBooks("-"))).toEqual(["Emma"]);
  expect(asked).toEqual([]);

  stores.openLibrarySearchBookOpenApi = () => [
    foundBook("Persuasion", { source: "openLibrarySearchBookOpenApi" }),
  ];
  expect(await scan("9780141439680")).toMatchObject([
    { query: "9780141439680", results: [{ title: "Persuasion", page: 99 }] },
  ]);
  delete stores.goodreadsBookCrawlerApi;
  delete stores.openLibrarySearchBookOpenApi;
  expect(await scan("9780141439680")).toMatchObject([{ status: "fail", results: [] }]);
});

test("the barcode of a book is taken before any other; another only when there is no such for two seconds", async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  stores.openLibrarySearchBookOpenApi = () => [foundBook("Persuasion")];
  const [ofBook, ofShop] = ["9780141439680", "2000000012346"];
  const scan = async (...pictures: string[][]) => {
    const search = new OnlineSearchController();
    for (const [index, codes] of pictures.entries()) {
      const found = await search.read(codes);
      if (found) return [found.query, index];
      vi.advanceTimersByTime(700);
    }
    return undefined;
  };
  expect(await scan([ofShop], [ofShop], [ofShop, ofBook], [ofShop, ofBook])).toEqual([ofBook, 3]);
  expect(await scan([ofShop], [], [ofShop], [ofShop])).toEqual([ofShop, 3]);
  expect(await scan([ofShop], [ofShop], [ofBook], [ofShop], [ofShop], [ofShop])).toBeUndefined();
  vi.useRealTimers();
});

test("every language has a store that refuses nobody", () => {
  const groups = (
    language: Parameters<typeof defaultSearchSites>[0],
    type: "paperBook" | "eBook" = "paperBook",
  ) => defaultSearchSites(language, type).map(({ sources }) => sources[0]);
  expect(groups("en")).toEqual(["goodreadsBookCrawlerApi", "openLibrarySearchBookOpenApi"]);
  expect(groups("ko", "eBook")).toEqual([
    "yes24BookCrawlerApi",
    "aladinBookCrawlerApi",
    "ridiSearchBookApi",
    "openLibrarySearchBookOpenApi",
  ]);
  const { settings } = locate(SettingsBloc);
  expect(groups(settings.searchBookLanguage).at(-1)).toBe("openLibrarySearchBookOpenApi");
});
