import { beforeEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import type { BookRepo } from "@/storage/books/BookRepo";
import { memoryServices } from "@/storage/testing/memoryServices";
import { newCursor } from "../stores/SearchSiteCursor";
import { foundBook, memoryStores } from "../testing/memoryStores";
import { CoverRefetchViewModel } from "./CoverRefetchViewModel";
import { FindCoverUseCase } from "./FindCoverUseCase";
import { findBooksToRefetchCovers } from "./findBooksToRefetchCovers";
import { RefetchCoverBySearchUseCase, RefetchCoverImageUseCase } from "./refetchCovers";

let books: BookRepo;
let stores: ReturnType<typeof memoryStores>["answers"];
const sites = [newCursor("aladinBookCrawlerApi")];
const image = "https://covers.example/1.jpg";

beforeEach(async () => {
  ({ books } = await memoryServices());
  ({ answers: stores } = memoryStores());
  vi.spyOn(console, "error").mockImplementation(() => {});
});

test("a book never gets the cover of another one", async () => {
  const emma = { title: "Emma", authors: ["Jane Austen"], isbn: "0141439580" };
  const find = (book: typeof emma) => locate(FindCoverUseCase).call(book, sites, true);
  const answer = (...found: Parameters<typeof foundBook>[]) => {
    stores.aladinBookCrawlerApi = () => found.map((each) => foundBook(...each));
  };
  answer(["Emma", { isbn: "9780141439587" }], ["Emma, a novel", { isbn: "9780141439587", image }]);
  expect((await find(emma))?.title).toBe("Emma, a novel");
  answer(["Emma", { isbn: "9780141439680", image }], ["Emma", { authors: ["Somebody Else"], image }]);
  expect(await find(emma)).toBeUndefined();
  answer(["Emmas", { image }], ["EMMA", { authors: ["Jane Austen"], image }]);
  expect((await find({ ...emma, isbn: "" }))?.title).toBe("EMMA");
  delete stores.aladinBookCrawlerApi;
  await expect(find(emma)).rejects.toThrow("answered");
});

test("a store's link leads to its cover, and what isn't found leaves the book as it was", async () => {
  const refetch = async (link: string) => {
    const book = await books.addNew(new BookModel("Emma", { link, image: "old" }));
    const isChanged = await new RefetchCoverImageUseCase().call(book);
    return [isChanged, (await books.get(book.key))!.value.image];
  };
  expect(await refetch("https://ridibooks.com/books/42")).toEqual([
    true,
    "https://img.ridicdn.net/cover/42/large?dpi=xhdpi#1",
  ]);
  expect(await refetch("http://www.yes24.com/Product/Goods/7/?a=b")).toEqual([
    true,
    "https://image.yes24.com/goods/7/L",
  ]);
  stores.aladinBookCrawlerApi = () => [foundBook("Emma"), foundBook("Emma", { image })];
  expect(await refetch("https://aladin.example/ridi/1")).toEqual([true, image]);
  expect(await refetch("https://other.example/1")).toEqual([false, "old"]);
  expect(await refetch("ridi")).toEqual([false, "old"]);
});

test("covers are looked for one after the other; without any answer the work isn't done", async () => {
  vi.useFakeTimers();
  const run = async () => {
    const entries = ["Emma", "Persuasion"].map((title) => new KeyedRecord(title, new BookModel(title)));
    await books.putAll(entries, { delta: null });
    const onDone = vi.fn();
    const search = new CoverRefetchViewModel(entries, new RefetchCoverBySearchUseCase(sites), onDone);
    search.start();
    await vi.advanceTimersByTimeAsync(600);
    await vi.waitFor(() => expect(search.isFinished).toBe(true));
    await vi.advanceTimersByTimeAsync(500);
    const { flying } = search.state;
    search.dispose();
    return [onDone.mock.calls.length, flying.map(({ path }) => path)];
  };
  expect(await run()).toEqual([0, []]);
  stores.aladinBookCrawlerApi = () => [foundBook("Emma", { image })];
  expect(await run()).toEqual([1, [image]]);
  expect((await books.get("Emma"))!.value.image).toBe(image);
  vi.useRealTimers();
});

test("covers that were hidden are offered once they are shown, in Korean stores", async () => {
  await books.addNew(new BookModel("밤", { link: "https://ridibooks.com/books/1" }));
  await books.addNew(new BookModel("낮", { link: "https://ridibooks.com/books/2", image }));
  const { settings } = locate(SettingsBloc);
  const offered = async (changes: Partial<typeof settings>) => {
    Object.assign(settings, changes);
    return (await findBooksToRefetchCovers()).map(({ value }) => value.title);
  };
  expect(await offered({ searchBookLanguage: "ko" })).toEqual([]);
  expect(await offered({ useAdultFilter: false })).toEqual(["밤"]);
  expect(await offered({ refetchedAdultFilteredImages: true })).toEqual([]);
  expect(await offered({ refetchedAdultFilteredImages: false, searchBookLanguage: "en" })).toEqual([]);
});
