/*
 * Runs all upgrades on services in memory and checks the records and versions they leave. The
 * cases are a new shelf that is upgraded twice, settings whose font doesn't suit the language, and
 * an old shelf whose book, note and collection depend on each other.
 */
import { afterEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { CollectionModel } from "@/model/groups/CollectionModel";
import { NoteModel } from "@/model/notes/NoteModel";
import { documentsPath } from "@/platform/FileStore";
import { locate, resetLocator } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { memoryServices } from "@/storage/testing/memoryServices";
import { upgradeRecords } from "./upgradeRecords";

afterEach(resetLocator);

/**
 * The generator works only while it is read, so the loop has to go on to its end. A kind is
 * yielded before its version is compared, so skipped upgrades are listed too.
 */
async function upgrade(): Promise<string[]> {
  const kinds: string[] = [];
  for await (const { kind } of upgradeRecords()) kinds.push(kind);
  return kinds;
}

test("a new shelf gets its collection of favourites, once", async () => {
  const { collections, versions, books } = await memoryServices();
  const find = vi.spyOn(books, "find");
  await upgrade();
  expect(await versions.get()).toMatchObject({ book: 20, note: 4, tag: 1, user: 12, collection: 1 });
  // Forgets the calls of the first run, so that the last look at `find` covers the second alone:
  // there the stored book version is already 20, and the upgrade is skipped.
  find.mockClear();
  await upgrade();
  expect(find).not.toHaveBeenCalled();
  expect(await collections.count()).toBe(1);
});

test("notes get a font that has the letters of the reader's language", async () => {
  await memoryServices();
  const { settings } = locate(SettingsBloc);
  settings.language = "ar";
  settings.noteFont.size = 20;
  await upgrade();
  // Only the font is replaced; the size of 20 has to survive.
  expect(settings.noteFont).toEqual({ font: "cairo", size: 20 });
});

test("an old shelf: the wish list becomes a mark, notes find their reading, lost pictures go", async () => {
  const { books, notes, collections, files, preferences, deltas } = await memoryServices();
  await files.write(`${documentsPath}/verolind_data/images/there.jpg`, "picture");
  // Without its table of texts a text is its key.
  const wishes = await collections.add(new CollectionModel("collection.predefined.wishlist"), {
    delta: null,
  });
  const read = new ReadRecordModel({ nth: 1, start: 1000, end: 2000, status: "DONE" });
  await books.add(
    new BookModel("Dune", {
      image: "verolind_data/images/gone.jpg",
      totalPage: 412,
      collectionKeys: [wishes.key],
      reads: [read],
    }),
    { delta: null, key: "1" },
  );
  // One picture with a file, one without, and one on the web, which must be kept although no file
  // belongs to it.
  const images = [
    "verolind_data/images/there.jpg",
    "verolind_data/images/gone.jpg",
    "https://a.example/b.jpg",
  ];
  // The note names its book but no reading; `readNth` and `totalPage` have to come from the book
  // stored under "1".
  await notes.add(new NoteModel({ bid: "1", images }), { delta: null, key: "2" });

  await upgrade();
  expect((await books.get("1"))!.value).toMatchObject({ image: "", wishlist: true });
  expect((await notes.get("2"))!.value).toMatchObject({
    readNth: 1,
    totalPage: 412,
    images: [images[0], images[2]],
  });
  expect(await preferences.getBool("tutorial_need_to_show_wishlist")).toBe(true);
  // The records above were added with `delta: null`, so any delta counted here would come from the
  // upgrades.
  expect(await deltas.countUploading()).toBe(0);
});
