/*
 * Opens real BookListLoaders on in-memory storage and checks that they follow changes to books and
 * settings without being opened again. Each test stores books, opens lists with shelfQueries,
 * changes something and waits for the titles to come out in the expected order. The waiting
 * matters, because an open list catches up some time after the change.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import type { ReadStatus } from "@/model/books/ReadStatus";
import { KeyedRecord } from "@/model/KeyedRecord";
import type { SettingsModel } from "@/model/settings/SettingsModel";
import { locate, resetLocator } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { BookRepo } from "@/storage/books/BookRepo";
import { UpdateBookUseCase } from "@/storage/books/UpdateBookUseCase";
import { memoryServices } from "@/storage/testing/memoryServices";
import { BookListLoader } from "./BookListLoader";
import type { BookQuery } from "./BookQuery";
import { shelfQueries } from "./shelfQueries";

/**
 * Every list that open() starts is kept here, so that a test need not dispose of its own.
 */
const lists: BookListLoader[] = [];

beforeEach(async () => {
  await memoryServices();
  // Both lists sort by creation, so the expected titles can be written in the order of the books'
  // createdAt numbers.
  await choose((settings) => {
    settings.allBooksSortType = "createdASC";
    settings.notStartedBooksSortType = "createdASC";
  });
});
afterEach(() => {
  // splice(0) empties the array while handing over its lists, so the next test starts with none.
  // They are disposed of before the locator is reset, as they rest on its services.
  for (const list of lists.splice(0)) list.dispose();
  return resetLocator();
});

async function choose(edit: (settings: SettingsModel) => void): Promise<void> {
  locate(SettingsBloc).change(edit);
  await locate(SettingsBloc).update();
}

/**
 * The title doubles as the key. Only the title changes when a book is renamed, so it is still
 * found under its first one.
 */
function book(title: string, createdAt: number, fields: Partial<BookModel> = {}) {
  return new KeyedRecord(title, new BookModel(title, { createdAt, ...fields }));
}

const reading = (status: ReadStatus) => new ReadRecordModel({ nth: 1, status, start: 1, end: 1 });

const change = (key: string, edit: (book: BookModel) => void) => locate(UpdateBookUseCase).change(key, edit);

/** Opens a list, and tells when it shows these titles and counts as many. */
function open(query: (settings: SettingsModel) => BookQuery) {
  const list = new BookListLoader(query);
  lists.push(list);
  list.start();
  return (...titles: string[]) =>
    vi.waitFor(() => {
      const { entries, count } = list.state;
      // The count goes in front of the titles, so that one comparison covers both: all("Emma",
      // "Dune") waits for [2, "Emma", "Dune"], and paused() for [0].
      expect([count, ...entries.map(({ value }) => value.title)]).toEqual([titles.length, ...titles]);
    });
}

test("open lists follow a book wherever it belongs, and keep one that stays", async () => {
  await choose((settings) => {
    settings.includeWishlistInAllBooks = false;
    settings.includeWishlistInNotStartedBooks = false;
  });
  const books = locate(BookRepo);
  await books.putAll([book("Emma", 1), book("Dune", 2), book("Ulysses", 3, { wishlist: true })], {
    delta: null,
  });
  const all = open(shelfQueries.all);
  const notStarted = open(shelfQueries.notStarted);
  const paused = open(shelfQueries.paused);
  const wishes = open(shelfQueries.wishlist);
  await Promise.all([all("Emma", "Dune"), notStarted("Emma", "Dune"), paused(), wishes("Ulysses")]);

  await change("Emma", (emma) => {
    emma.title = "Emma, annotated";
  });
  await Promise.all([all("Emma, annotated", "Dune"), notStarted("Emma, annotated", "Dune")]);

  // A paused read takes Dune out of the books not started and into the paused ones, while its
  // place among all books stays the same.
  await change("Dune", (dune) => dune.replaceRead(reading("PAUSE")));
  await change("Ulysses", (ulysses) => {
    ulysses.wishlist = false;
  });
  // With both wishlist settings off, Ulysses was missing here until it left the wishlist. Being
  // created last, it now comes last.
  await all("Emma, annotated", "Dune", "Ulysses");
  await Promise.all([notStarted("Emma, annotated", "Ulysses"), paused("Dune"), wishes()]);

  // The key is still "Emma", though the title is "Emma, annotated" by now.
  await books.remove((await books.get("Emma"))!);
  await Promise.all([all("Dune", "Ulysses"), notStarted("Ulysses")]);
});

test("a book that is finished again, or whose end is corrected, gets its new place", async () => {
  const books = locate(BookRepo);
  const finished = (end: number) => ({ reads: [new ReadRecordModel({ status: "DONE", start: 1, end })] });
  await books.putAll([book("Emma", 1, finished(10)), book("Dune", 2, finished(20))], { delta: null });
  const done = open(shelfQueries.done);
  // The latest end comes first: Dune's 20 stands before Emma's 10, against the order of creation.
  await done("Dune", "Emma");
  const emma = await change("Emma", (record) => {
    // The read is altered in place, so the fields that the book derives from its reads have to be
    // refreshed by hand.
    record.reads[0]!.end = 30;
    record.refreshDerivedFields();
  });
  // Tells of the corrected end apart from the stored change. With 30 against 20, Emma then moves
  // ahead of Dune.
  books.sendReadEnd("update", emma!);
  await done("Emma", "Dune");
});

test("a list follows the settings that it depends on", async () => {
  // C was finished once and given up the second time, so it shows up only when the setting lets
  // finished books in. A and B were just given up and are there from the start.
  await locate(BookRepo).putAll(
    [
      book("B", 1, { reads: [reading("GIVE_UP")] }),
      book("A", 2, { reads: [reading("GIVE_UP")] }),
      book("C", 3, { reads: [reading("DONE"), new ReadRecordModel({ nth: 2, status: "GIVE_UP", end: 2 })] }),
    ],
    { delta: null },
  );
  await choose((settings) => {
    settings.giveUpBooksSortType = "titleASC";
  });
  const givenUp = open(shelfQueries.givenUp);
  await givenUp("A", "B");
  await choose((settings) => {
    settings.includeDoneBooksInGiveUpBooks = true;
  });
  await givenUp("A", "B", "C");
  await choose((settings) => {
    settings.giveUpBooksSortType = "titleDESC";
  });
  await givenUp("C", "B", "A");
});

test("a list by author follows the way in which names are sorted", async () => {
  await choose((settings) => {
    settings.isNameFirst = true;
    settings.allBooksSortType = "authorASC";
  });
  // The two authors sort differently by each part of the name: Austen comes before Herbert, but
  // Frank before Jane. With isNameFirst on, Emma leads, so the family name decides; with it off,
  // Dune does.
  await locate(BookRepo).putAll(
    [book("Emma", 1, { authors: ["Jane Austen"] }), book("Dune", 2, { authors: ["Frank Herbert"] })],
    { delta: null },
  );
  const all = open(shelfQueries.all);
  await all("Emma", "Dune");
  await choose((settings) => {
    settings.isNameFirst = false;
  });
  await all("Dune", "Emma");
});
