/*
 * Runs BookSearch against a book store in memory and checks which titles it lists after typing,
 * filtering and removing a book. The helper search() starts a search and returns a check that
 * waits for the loaded list. The store is set up anew for each test, and the locator is reset
 * afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import type { ReadStatus } from "@/model/books/ReadStatus";
import { resetLocator } from "@/platform/locator";
import type { BookRepo } from "@/storage/books/BookRepo";
import { memoryServices } from "@/storage/testing/memoryServices";
import type { BookQuery } from "../shelf/BookQuery";
import { everyBook } from "./BookFilter";
import { BookSearch } from "./BookSearch";

let books: BookRepo;

beforeEach(async () => {
  ({ books } = await memoryServices());
  // The title doubles as the key, so expected results can be written as titles. The statuses
  // become reads numbered from 1: "Dune Messiah" was finished first and given up the second time,
  // while "Dubliners" has no reads at all.
  const add = (title: string, ...statuses: ReadStatus[]) => {
    const reads = statuses.map((status, index) => new ReadRecordModel({ nth: index + 1, status, end: 1 }));
    return books.addNew(new BookModel(title, { reads }), { key: title });
  };
  await add("Dune", "DONE");
  await add("Dune Messiah", "DONE", "GIVE_UP");
  await add("Emma", "GIVE_UP");
  await add("Dubliners");
});
afterEach(() => resetLocator());

function search(list: Partial<BookQuery> = {}) {
  const search = new BookSearch({ sortKey: "titleASC", ...list });
  search.start();
  // Loading takes a while, so the comparison is repeated until it holds. Status, count, titles and
  // their order all have to match.
  const shows = (...titles: string[]) =>
    vi.waitFor(() => {
      const { entries, count, status } = search.books.state;
      expect([status, count, ...entries.map(({ key }) => key)]).toEqual(["loaded", titles.length, ...titles]);
    });
  return { search, shows };
}

test("a search begins with its list, follows what is typed once the reader pauses, and forgets it again", async () => {
  const { search: page, shows } = search();
  await shows("Dubliners", "Dune", "Dune Messiah", "Emma");

  // Set up after the first load, so that the count below covers just the typing.
  const find = vi.spyOn(books, "findSorted");
  // Four texts within one typing pause lead to a single query, for the last of them. Its trailing
  // space doesn't keep "Dune" from being found.
  for (const text of ["d", "du", "dun", "dun "]) page.typed.type(text);
  await shows("Dune", "Dune Messiah");
  expect(find).toHaveBeenCalledTimes(1);

  // No new search is asked for here: the open list has to notice the removal by itself.
  await books.remove((await books.get("Dune"))!);
  await shows("Dune Messiah");
  page.typed.find("none of them");
  await shows();
  page.typed.find("");
  await shows("Dubliners", "Dune Messiah", "Emma");
  page.dispose();
});

test("a list's own rule about finished books holds until another status is chosen", async () => {
  // "Dune Messiah" was given up too, but it also has a finished read, and the list leaves such
  // books out.
  const { search: page, shows } = search({ statuses: ["GIVE_UP"], includeDoneBooks: false });
  await shows("Emma");
  // This is no longer the list's own status, so finished books are let in.
  page.filter({ ...everyBook, statuses: ["DONE", "GIVE_UP"] });
  await shows("Dune", "Dune Messiah", "Emma");
  page.filter(everyBook);
  await shows("Dubliners", "Dune", "Dune Messiah", "Emma");
  // None of the books was added as an eBook, so the list ends up empty.
  page.filter({ ...everyBook, bookTypes: ["eBook"] });
  await shows();
  page.dispose();
});
