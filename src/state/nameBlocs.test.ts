/*
 * Checks that the lists of tags, authors and publishers keep up with the books, on storage held in
 * memory. Each test locates the three state holders first, then writes books, and the holders turn
 * those changes into list entries on their own. Because that happens in the background, a test
 * waits for settled before it reads a list.
 */
import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { BookGroupEntry } from "@/model/groups/BookGroupEntry";
import { locate } from "@/platform/locator";
import { BookEventStreamSwitch } from "@/storage/books/BookEventStreamSwitch";
import type { NameRepo } from "@/storage/names/NameRepo";
import { memoryServices } from "@/storage/testing/memoryServices";
import { CreatorBloc } from "./CreatorBloc";
import { PublisherBloc } from "./PublisherBloc";
import { TagBloc } from "./TagBloc";

async function follow() {
  const storage = await memoryServices();
  const blocs = [TagBloc, CreatorBloc, PublisherBloc].map((holder) => locate<{ dispose(): unknown }>(holder));
  const bookEvents = locate(BookEventStreamSwitch);
  // Disposes of the holders and waits for what they still have in hand, so book changes must be
  // made before this call.
  const settled = () => Promise.all(blocs.map((bloc) => bloc.dispose()));
  return { ...storage, bookEvents, settled };
}

const entriesOf = async (list: NameRepo) => (await list.find()).map(({ value }) => [value.name, value.bids]);

test("the lists of names follow what is written in the books", async () => {
  // Book 1 ends with #sea and #dry.
  const { books, tags, authors, publishers, settled } = await follow();
  // As two devices may leave them.
  await tags.addAll([new BookGroupEntry("#sea", ["8"]), new BookGroupEntry("#sea", ["9"])]);

  // Padded and repeated names count once and the empty one not at all, so the authors come to a
  // single Ann.
  const fields = { tags: "#sand  #sea", authors: ["Ann", " Ann ", ""], publisher: " Old " };
  await books.addNew(new BookModel("Dune", fields), { key: "1" });
  const waves = await books.addNew(new BookModel("Waves", { tags: "#sea", publisher: "Old" }), { key: "2" });
  await books.change("1", (book) => {
    book.tags = "#sea #dry";
    book.publisher = "New";
  });
  await books.remove(waves);
  await settled();

  // The two #sea records are now one: 8 and 9 are kept, 1 has joined, and 2 left with its book.
  // #sand lost its last book and is gone.
  expect(await entriesOf(tags)).toEqual([
    ["#sea", ["8", "1", "9"]],
    ["#dry", ["1"]],
  ]);
  expect(await entriesOf(authors)).toEqual([["Ann", ["1"]]]);
  expect(await entriesOf(publishers)).toEqual([["New", ["1"]]]);
});

test("many books that change at once are put into the lists together", async () => {
  const { books, tags, settled } = await follow();
  const keys = Array.from({ length: 30 }, (_, index) => String(index));
  for (const key of keys) await books.addNew(new BookModel("", { tags: `#all #t${key}` }), { key });
  // Book 7 moves from #t7 to #t8 while book 8 leaves #t8, so that name must survive with a new
  // owner.
  await books.changeAll(keys, (book) => {
    book.tags = book.tags === "#all #t7" ? "#all #t8" : "#all";
  });
  await settled();
  expect(await entriesOf(tags)).toEqual([
    ["#all", keys],
    ["#t8", ["7"]],
  ]);
});

test("during bulk work only publishers are followed, and afterwards all again", async () => {
  const { books, tags, publishers, bookEvents, settled } = await follow();
  const add = (name: string) => books.addNew(new BookModel(name, { tags: name, publisher: name }));
  // The work fails on purpose: the error has to reach the caller, and following must resume all
  // the same.
  await expect(
    bookEvents.whilePaused(async () => {
      await add("during");
      throw new Error("broken file");
    }),
  ).rejects.toThrow();
  await add("after");
  await settled();

  const names = async (list: NameRepo) => (await entriesOf(list)).map(([name]) => name);
  // What was missed in the pause is not made up for later.
  expect(await names(tags)).toEqual(["after"]);
  expect(await names(publishers)).toEqual(["during", "after"]);
});
