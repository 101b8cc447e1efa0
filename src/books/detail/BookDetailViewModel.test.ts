/*
 * Tests the view model of a book's page together with the storage it reads and writes. openPage
 * stores a book, two collections and a series, starts the view model and waits for its first load;
 * the tests then change storage or call the model, and compare its state with what is stored. The
 * locator and the stubbed document are put back after each test, so that none sees the services of
 * another.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { CollectionModel } from "@/model/groups/CollectionModel";
import { SeriesModel } from "@/model/groups/SeriesModel";
import { resetLocator } from "@/platform/locator";
import { memoryServices } from "@/storage/testing/memoryServices";
import { BookDetailViewModel } from "./BookDetailViewModel";

/**
 * The key may be one that was never stored: the wait ends with null as well, since only undefined
 * means that nothing was read.
 */
async function openPage(bookKey: string) {
  const storage = await memoryServices();
  await storage.collections.addNew(new CollectionModel("Lent"), { key: "1" });
  await storage.collections.addNew(new CollectionModel("Loved"), { key: "2" });
  await storage.series.addNew(new SeriesModel("Dune"), { key: "s" });
  // No collection has the key "gone", and 2 is named before 1 although it was stored later. So a
  // test can see both that missing keys go and that the book's own order counts.
  const groups = { collectionKeys: ["2", "gone", "1"], seriesKey: "s", seriesNumber: 1 };
  await storage.books.addNew(new BookModel("Dune", groups), { key: "b" });

  const deleted = vi.fn();
  const page = new BookDetailViewModel(bookKey, ({ title }) => deleted(title));
  page.start();
  await vi.waitFor(() => expect(page.state.book).toBeDefined());
  const shown = () => {
    const { book, collections } = page.state;
    return [book?.value.title, book?.value.series?.value.name, ...collections.map(({ value }) => value.name)];
  };
  return { ...storage, page, shown, deleted };
}

beforeEach(() => {
  // An EventTarget with a visibilityState is enough here, and it lets a test send visibilitychange
  // by hand.
  vi.stubGlobal("document", Object.assign(new EventTarget(), { visibilityState: "visible" }));
});
afterEach(async () => {
  await resetLocator();
  vi.unstubAllGlobals();
});

test("a book's page shows the book and its groups as they are stored, whoever changes them", async () => {
  const { books, collections, series, page, shown } = await openPage("b");
  expect(shown()).toEqual(["Dune", "Dune", "Loved", "Lent"]);

  await books.change("b", (book) => {
    book.title = "Dune Messiah";
  });
  await collections.change("1", (group) => {
    group.name = "Lent to Ann";
  });
  await series.change("s", (group) => {
    group.name = "The Dune Saga";
  });
  // Each change sets off a reload that nobody awaits, so this waits until all of them show.
  await vi.waitFor(() => expect(shown()).toEqual(["Dune Messiah", "The Dune Saga", "Loved", "Lent to Ann"]));

  // What is gone leaves the book, too, without a word to the other devices.
  expect((await books.get("b"))!.value.collectionKeys).toEqual(["2", "1"]);

  // A day later the same book is in its next day.
  const draw = vi.fn();
  page.subscribe(draw);
  // Counts as coming back to the page, as the state is visible. Nothing stored has changed, yet
  // the subscribers must be told.
  document.dispatchEvent(new Event("visibilitychange"));
  await vi.waitFor(() => expect(draw).toHaveBeenCalled());
  page.dispose();
});

test("the wish list takes one field of the stored book, and a deleted book stays deleted", async () => {
  const { books, page, deleted } = await openPage("b");
  // Not announced, as when the page has not heard of it yet.
  await books.change("b", (book) => (book.curPage = 7), { notify: false });
  // The page still holds a book without page 7. Storing that copy would lose the page; changing
  // the one field in storage keeps it.
  expect(await page.toggleWishlist()).toBe(true);
  expect((await books.get("b"))!.value).toMatchObject({ wishlist: true, curPage: 7 });
  // The book is on the list at first, so one call takes it off and the next puts it back. Had both
  // started from the same stored book, both would answer false.
  expect(await Promise.all([page.toggleWishlist(), page.toggleWishlist()])).toEqual([false, true]);

  await page.delete();
  expect(deleted).toHaveBeenCalledExactlyOnceWith("Dune");
  // There is no stored book to change any more, so the answer falls back to false. The second
  // delete finds none either and does nothing.
  expect(await page.toggleWishlist()).toBe(false);
  await page.delete();
  expect(await books.count()).toBe(0);
  page.dispose();
});

test("a book that is gone is told from one that can't be read", async () => {
  expect((await openPage("unknown")).page.state).toMatchObject({ book: null, collections: [] });

  const { books, page, shown } = await openPage("b");
  vi.spyOn(console, "error").mockImplementation(() => {});
  const get = vi.spyOn(books, "get").mockRejectedValue(new Error("The disk is gone"));
  // This page already has a book, so a failed reload leaves it in place and sets no failure.
  await page.reload();
  expect([shown()[0], page.state.failure]).toEqual(["Dune", undefined]);

  // This one has never read the book and has nothing to keep, so the same error ends up in its
  // state.
  const other = new BookDetailViewModel("b", () => {});
  await other.reload();
  expect(other.state).toMatchObject({ failure: new Error("The disk is gone") });
  get.mockRestore();
});

test("edited tags and collections take back nothing that the book was given meanwhile", async () => {
  const { books, collections, page } = await openPage("b");
  await collections.addNew(new CollectionModel("To read again"), { key: "3" });
  await books.change("b", (book) => {
    book.tags = "#space #sand";
    book.collectionKeys.push("3");
  });
  // The reader saw one tag and added another, so only #worms is new, and #sand stays. Of the
  // collections 2 and 1 he kept 1, so only 2 goes, and 3 stays.
  await page.setTags("#worms #space", "#space");
  await page.setCollections(["1"], ["2", "1"]);
  const { value } = (await books.get("b"))!;
  expect([value.tags, value.collectionKeys]).toEqual(["#space #sand #worms", ["1", "3"]]);
  page.dispose();
});
