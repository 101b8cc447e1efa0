import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { shelfQueries } from "@/books/shelf/shelfQueries";
import { BookModel } from "@/model/books/BookModel";
import type { ReadStatus } from "@/model/books/ReadStatus";
import { locate, resetLocator } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { BookRepo } from "@/storage/books/BookRepo";
import { memoryServices } from "@/storage/testing/memoryServices";
import { ReadingBooksListViewModel } from "./ReadingBooksListViewModel";
import { ShelfCardViewModel } from "./ShelfCardViewModel";

let books: BookRepo;
let time = 0;

beforeEach(async () => {
  vi.stubGlobal("document", Object.assign(new EventTarget(), { visibilityState: "visible" }));
  ({ books } = await memoryServices());
});

afterEach(() => {
  vi.unstubAllGlobals();
  return resetLocator();
});

function add(title: string, status?: ReadStatus): Promise<unknown> {
  time++;
  const book = new BookModel(title, { createdAt: time, updatedAt: time });
  if (status) book.newRead(status);
  return books.addNew(book, { key: title });
}

/** Starts the card of a shelf, and tells what it shows once that is so. */
async function show<C extends ShelfCardViewModel>(card: C) {
  card.start();
  const isShown = (titles: string[], count: number) =>
    vi.waitFor(() => {
      expect(card.state.books.map(({ value }) => value.title)).toEqual(titles);
      expect(card.state.count).toBe(count);
    });
  return { card, isShown };
}

test("the books being read come and go with their readings, the one read last first", async () => {
  await add("Emma", "READING");
  await add("Dune", "READING");
  await add("Ulysses");
  const { card, isShown } = await show(new ReadingBooksListViewModel());
  await isShown(["Dune", "Emma"], 2);

  await books.change("Emma", (book) => book.replaceRead(book.latestRead()!.copyWith()));
  await isShown(["Emma", "Dune"], 2);
  await books.change("Ulysses", (book) => void book.newRead("READING"));
  await books.change("Emma", (book) => book.replaceRead(book.latestRead()!.copyWith({ status: "DONE" })));
  await isShown(["Ulysses", "Dune"], 2);
  await books.clear();
  await isShown([], 0);
  card.dispose();
});

test("however many are being read, only those near the reader are loaded", async () => {
  const titles = Array.from({ length: 45 }, (_, index) => `Book ${index + 10}`);
  for (const title of titles) await add(title, "READING");
  const { card, isShown } = await show(new ReadingBooksListViewModel());
  await isShown(titles.toReversed().slice(0, 10), 45);
  for (let place = 0; place < 45; place++) {
    await card.showBook(place);
    expect(card.state.books.length).toBeGreaterThan(place);
  }
  await isShown(titles.toReversed(), 45);
  card.dispose();
});

test("a tile counts what its list shows, also after that was told to show something else", async () => {
  await add("Emma");
  await books.addNew(new BookModel("Dune", { wishlist: true }));
  const { card, isShown } = await show(new ShelfCardViewModel(shelfQueries.all));
  await isShown([], 2);
  const settings = locate(SettingsBloc);
  settings.change((record) => {
    record.includeWishlistInAllBooks = false;
  });
  await settings.update();
  await isShown([], 1);
  card.dispose();
});

test("a card is drawn anew for a reader who comes back, perhaps on another day", async () => {
  await add("Emma", "READING");
  const { card, isShown } = await show(new ReadingBooksListViewModel());
  await isShown(["Emma"], 1);
  const before = card.state;
  document.dispatchEvent(new Event("visibilitychange"));
  await vi.waitFor(() => expect(card.state).not.toBe(before));
  card.dispose();
});

test("a shelf that can't be read leaves a card as it is, and the page does not wait for it", async () => {
  await add("Emma", "READING");
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const { card, isShown } = await show(new ShelfCardViewModel(shelfQueries.reading));
  await isShown([], 1);
  const count = vi.spyOn(locate(BookRepo), "count").mockRejectedValue(new Error("The disk is gone"));
  await add("Dune", "READING");
  await vi.waitFor(() => expect(log).toHaveBeenCalled());
  await isShown([], 1);
  await (await show(new ReadingBooksListViewModel())).isShown([], 0);
  count.mockRestore();
  card.dispose();
});
