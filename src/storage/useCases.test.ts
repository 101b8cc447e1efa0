/*
 * Runs the use cases for books, groups and notes against the real storage engine in memory. Each
 * test starts its own app, acts through the use cases and then looks at three things: the stored
 * records, the events that listeners heard and the deltas that wait for upload. Records that only
 * set the scene are added with `delta: null`, so that they don't show among what was sent. Several
 * tests make a write fail to show that nothing is left half done.
 */
import { afterEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { RentalModel } from "@/model/books/RentalModel";
import { CollectionModel } from "@/model/groups/CollectionModel";
import { SeriesModel } from "@/model/groups/SeriesModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { NoteModel } from "@/model/notes/NoteModel";
import { documentsPath } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { AddBookUseCase } from "./books/AddBookUseCase";
import { bookSortOfKey } from "./books/BookSort";
import { DeleteBooksUseCase } from "./books/DeleteBooksUseCase";
import { DeleteBookUseCase } from "./books/DeleteBookUseCase";
import { GetBooksToReturnUseCase } from "./books/GetBooksToReturnUseCase";
import { RefreshReturnDueDatesUseCase } from "./books/RefreshReturnDueDatesUseCase";
import { UpdateBookUseCase } from "./books/UpdateBookUseCase";
import { DeleteCollectionUseCase } from "./groups/collectionUseCases";
import { DeleteSeriesUseCase } from "./groups/seriesUseCases";
import { DeleteNoteUseCase } from "./notes/DeleteNoteUseCase";
import { GetNotesUseCase } from "./notes/GetNotesUseCase";
import { noteContentSearchFilter } from "./notes/noteFilters";
import { AddNoteUseCase, CountNotesUseCase, UpdateNoteUseCase } from "./notes/noteUseCases";
import { UNCHANGED } from "./SyncingRepo";
import { memoryServices } from "./testing/memoryServices";

/**
 * The services have to be in place before the first `locate`, since what was located earlier keeps
 * its own storage. Events and deltas are both written as "method type key", so a test can compare
 * them directly.
 */
async function app() {
  const { files, ...storage } = await memoryServices();
  const events: string[] = [];
  const { books, notes, collections, series, deltas } = storage;
  for (const repo of [books, notes, collections, series]) {
    repo.changes.listen(({ type, record }) => events.push(`${type} ${repo.modelType} ${record?.key}`));
  }
  const sent = async () =>
    (await deltas.uploadingDeltas()).map(({ method, type, modelKey }) => `${method} ${type} ${modelKey}`);
  return {
    storage,
    files,
    events,
    sent,
    useCases: {
      updateBook: locate(UpdateBookUseCase),
      addBook: locate(AddBookUseCase),
      deleteBook: locate(DeleteBookUseCase),
      deleteBooks: locate(DeleteBooksUseCase),
      getBooksToReturn: locate(GetBooksToReturnUseCase),
      refreshReturnDueDates: locate(RefreshReturnDueDatesUseCase),
      deleteCollection: locate(DeleteCollectionUseCase),
      deleteSeries: locate(DeleteSeriesUseCase),
      addNote: locate(AddNoteUseCase),
      updateNote: locate(UpdateNoteUseCase),
      deleteNote: locate(DeleteNoteUseCase),
      getNotes: locate(GetNotesUseCase),
      countNotes: locate(CountNotesUseCase),
    },
  };
}

afterEach(() => {
  vi.useRealTimers();
});

test("saving a book tells the other devices and lets its groups sort as recently changed", async () => {
  // Only `Date` is faked; real timers go on, so nothing that waits for one gets stuck.
  vi.useFakeTimers({ toFake: ["Date"], now: 1000 });
  const { storage, events, sent, useCases } = await app();
  const { updateBook, addBook } = useCases;
  await storage.collections.add(new CollectionModel("C"), { delta: null, key: "c", notify: false });
  await storage.series.add(new SeriesModel("S"), { delta: null, key: "s", notify: false });
  // No collection has the key "gone": saving has to cope with a group that no longer exists.
  const book = new BookModel("Emma", { collectionKeys: ["c", "gone"], seriesKey: "s" });
  const groupTimes = async () =>
    [await storage.collections.get("c"), await storage.series.get("s")].map(
      (group) => group!.value.updatedAt,
    );

  vi.setSystemTime(2000);
  const record = await updateBook.call(new KeyedRecord("b", book));
  expect(await groupTimes()).toEqual([2000, 2000]);

  vi.setSystemTime(3000);
  // Each of these two calls turns off one channel: the first is sent but not announced, the second
  // is announced but not sent.
  await updateBook.call(record, { touchGroups: false, notify: false });
  await updateBook.call(record, { touchGroups: false, createDelta: false });
  expect(await groupTimes()).toEqual([2000, 2000]);
  expect((await storage.books.get("b"))!.value.updatedAt).toBe(3000);
  await addBook.call(new BookModel("Persuasion"), { key: "p" });

  // Both lists hold one update although two were made, and it isn't the same one. The groups that
  // were touched at 2000 appear in neither.
  expect(events).toEqual(["add book b", "update book b", "add book p"]);
  expect(await sent()).toEqual(["add book b", "update book b", "add book p"]);
});

test("a page that has shown a book for a while changes its own field and nothing else", async () => {
  const { storage, useCases } = await app();
  const { updateBook } = useCases;
  await storage.books.add(new BookModel("Emma"), { delta: null, key: "b" });
  // All three start at once on the same book. If each wrote back the copy it had read at the
  // start, the last would wipe out the others.
  await Promise.all([
    updateBook.change("b", (book) => book.newRead("READING")),
    updateBook.change("b", (book) => Object.assign(book, { wishlist: true })),
    updateBook.change("b", (book) => Object.assign(book, { tags: "#a" })),
  ]);
  const stored = (await storage.books.get("b"))!.value;
  expect([stored.reads.length, stored.wishlist, stored.tags]).toEqual([1, true, "#a"]);
  const changes = (await storage.deltas.uploadingDeltas()).map(({ data }) => Object.keys(data.modified));
  // The delta names the fields that differ from the stored book, so the third doesn't carry the
  // reading that the first one added.
  expect(changes[2]).not.toContain("reads");
  expect(changes[2]).toContain("tags");

  await storage.books.remove((await storage.books.get("b"))!);
  // A change that comes too late gives null and doesn't bring the deleted book back.
  expect(await updateBook.change("b", () => {})).toBeNull();
  expect(await storage.books.count()).toBe(0);
});

test("many books are changed together or not at all, and each tells the other devices", async () => {
  const { storage, events, sent, useCases } = await app();
  await storage.collections.add(new CollectionModel("C"), { delta: null, key: "c", notify: false });
  for (const key of ["1", "2", "3"]) {
    const book = new BookModel(key, { wishlist: key === "2", collectionKeys: ["c"], createdAt: 1000 });
    await storage.books.add(book, { delta: null, key, notify: false });
  }
  // Returning `UNCHANGED` leaves a book out of the write; otherwise the book is changed in place.
  const wish = (book: BookModel) => {
    if (book.wishlist) return UNCHANGED;
    book.wishlist = true;
  };
  const wished = async () => (await storage.books.find()).map(({ value }) => value.wishlist);

  // The statement for one delta is broken, once. It belongs to the same write as the books, so
  // books 1 and 3 both stay without the flag.
  vi.spyOn(storage.deltas, "outgoing").mockResolvedValueOnce({ sql: "no sql" });
  await expect(useCases.updateBook.changeAll(["1", "2", "3"], wish)).rejects.toThrow();
  expect(await wished()).toEqual([false, true, false]);

  // The unknown key is passed over. Book 2 had the flag already, so it keeps its old time and
  // sorts first below, and neither an event nor a delta tells of it.
  await useCases.updateBook.changeAll(["3", "2", "gone", "1"], wish);
  expect(await wished()).toEqual([true, true, true]);
  const oldestFirst = await storage.books.findSorted({ sort: bookSortOfKey("updatedASC") });
  expect(oldestFirst.map(({ key }) => key)).toEqual(["2", "1", "3"]);
  expect(events).toEqual(["update book 1", "update book 3"]);
  expect(await sent()).toEqual(["update book 1", "update book 3"]);
});

test("a deleted group leaves its books, and only its own deletion is sent", async () => {
  const { storage, sent, useCases } = await app();
  const { books, collections, series } = storage;
  await collections.add(new CollectionModel("Summer"), { delta: null, key: "c" });
  await series.add(new SeriesModel("Lights"), { delta: null, key: "s" });
  // The key "a" belongs to another collection and has to survive, while the numbers within the
  // series lose their meaning together with it.
  const grouped = { collectionKeys: ["a", "c"], seriesKey: "s", seriesNumber: 2, seriesNumberDecimal: 0.5 };
  await books.add(new BookModel("Emma", grouped), { delta: null, key: "b" });

  await useCases.deleteCollection.call((await collections.get("c"))!);
  await useCases.deleteSeries.call((await series.get("s"))!);
  expect((await books.get("b"))!.value).toMatchObject({
    collectionKeys: ["a"],
    seriesKey: "",
    seriesNumber: 0,
    seriesNumberDecimal: 0,
  });
  // The book was changed twice here, yet no delta says so. The deltas of the deletions still carry
  // the names of the groups.
  expect(await sent()).toEqual(["delete collection c", "delete series s"]);
  expect((await storage.deltas.uploadingDeltas()).map(({ data }) => data.name)).toEqual(["Summer", "Lights"]);
});

test("what can't be written leaves everything as it was", async () => {
  const { storage, files, sent, useCases } = await app();
  const { books, collections, notes, main } = storage;
  const image = "verolind_data/images/note.jpg";
  await files.write(`${documentsPath}/${image}`, "x");
  const collection = await collections.add(new CollectionModel("Summer"), { delta: null, key: "c" });
  await books.add(new BookModel("Emma", { collectionKeys: ["c"] }), { delta: null, key: "b" });
  const note = await notes.add(new NoteModel({ bid: "b", images: [image] }), { delta: null, key: "n" });
  const db = await main.database();
  for (const change of ["update on books", "delete on notes"]) {
    const refuse = "begin select raise(abort, 'refused'); end";
    // The text serves twice, as the name of the trigger and as its condition. From here on the
    // database refuses to update a book or delete a note.
    await db.write([{ sql: `create trigger "${change}" before ${change} ${refuse}` }]);
  }

  // Deleting the collection has to take its key out of the book, which the trigger refuses, so the
  // collection stays as well.
  await expect(useCases.deleteCollection.call(collection)).rejects.toThrow("refused");
  await expect(useCases.deleteNote.call(note)).rejects.toThrow("refused");
  await expect(useCases.updateBook.call(new KeyedRecord("", new BookModel()))).rejects.toThrow("301");
  expect([await collections.count(), await notes.count(), await books.count()]).toEqual([1, 1, 1]);
  // The picture must outlive a failed deletion, since the note that shows it is still there.
  expect(await files.exists(`${documentsPath}/${image}`)).toBe(true);
  expect(await sent()).toEqual([]);

  await useCases.updateNote.call(note);
  expect((await notes.get("n"))!.value.images).toEqual([image]);
});

test("a deleted book takes its notes and pictures along, but no file that others need or that is none of ours", async () => {
  const { storage, files, sent, useCases } = await app();
  const image = (name: string) => `verolind_data/images/${name}.jpg`;
  const paths = ["shared", "own", "note"].map((name) => `${documentsPath}/${image(name)}`);
  for (const path of [...paths, `${documentsPath}/other.txt`]) await files.write(path, "x");
  const add = (key: string, cover: string) =>
    storage.books.add(new BookModel("", { image: cover }), { delta: null, key });
  const [first, second, third] = [
    await add("1", image("shared")),
    await add("2", image("shared")),
    await add("3", image("own")),
  ];
  // Only the first is a picture of the app. The second climbs out of the folder to `other.txt`,
  // the third names that file directly and the last is the folder itself.
  const images = [image("note"), "verolind_data/images/../../other.txt", "other.txt", "verolind_data/images"];
  await storage.notes.add(new NoteModel({ bid: "3", images }), { delta: null, key: "n" });
  await storage.notes.add(new NoteModel({ bid: "1" }), { delta: null, key: "kept" });

  await useCases.deleteBook.call(second);
  await useCases.deleteBook.call(third);
  const left = async () => (await files.filesBelow(documentsPath)).map(({ path }) => path);
  // Book 1 still shows the shared cover, so deleting book 2 left the file alone.
  expect(await left()).toEqual([`${documentsPath}/other.txt`, paths[0]]);
  expect(await sent()).toEqual(["delete book 2", "delete note n", "delete book 3"]);
  const covers = (await storage.deltas.uploadingDeltas()).map(
    ({ imageOperations }) => imageOperations.length,
  );
  // Book 2 sends no picture operation because its cover is still in use, the note sends one for
  // each of its four paths, and book 3 one for its cover.
  expect(covers).toEqual([0, 4, 1]);

  await useCases.deleteBook.call(first);
  expect(await left()).toEqual([`${documentsPath}/other.txt`]);
  expect([await storage.books.count(), await storage.notes.count()]).toEqual([0, 0]);
});

test("a book whose pictures can't be removed is deleted all the same", async () => {
  const { storage, files, useCases } = await app();
  const image = "verolind_data/images/note.jpg";
  await files.write(`${documentsPath}/${image}`, "x");
  const book = await storage.books.add(new BookModel("Emma"), { delta: null });
  await storage.notes.add(new NoteModel({ bid: book.key, images: [image] }), { delta: null });
  vi.spyOn(files, "remove").mockRejectedValue(new Error("The file is in use"));
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  // This must not reject although removing the file does; the failure is logged instead, once.
  await useCases.deleteBook.call(book);
  expect(log).toHaveBeenCalledOnce();
  log.mockRestore();
});

test("many books are deleted some at a time; a failure leaves the others whole, and the cover that they share", async () => {
  const { storage, files, useCases } = await app();
  const image = "verolind_data/images/shared.jpg";
  await files.write(`${documentsPath}/${image}`, "x");
  // The keys run from 100 to 159, all with three digits, so their order as text is also their
  // order as numbers.
  const keys = Array.from({ length: 60 }, (_, index) => String(100 + index));
  await storage.books.putAll(
    keys.map((key) => new KeyedRecord(key, new BookModel(key, { image }))),
    { delta: null },
  );
  await storage.notes.add(new NoteModel({ bid: "155" }), { delta: null });
  const left = async () => [
    await storage.books.count(),
    await storage.notes.count(),
    (await files.filesBelow(documentsPath)).length,
  ];

  const told: number[] = [];
  // Bound before the spy takes its place; otherwise the mock would call itself.
  const real = storage.deltas.outgoing.bind(storage.deltas);
  const outgoing = vi.spyOn(storage.deltas, "outgoing").mockImplementation(async (delta) => {
    if (delta.modelKey === "157") throw new Error("full");
    return real(delta);
  });
  await expect(useCases.deleteBooks.call(keys, (count) => told.push(count))).rejects.toThrow("full");
  // The first 50 books are gone. Book 157 failed within the second batch, so all ten of that batch
  // remain, with the note of book 155 and the cover they share.
  expect([told, await left()]).toEqual([[50], [10, 1, 1]]);

  outgoing.mockRestore();
  await useCases.deleteBooks.call(keys, (count) => told.push(count));
  // The second run adds 50 and 60 to the earlier 50: keys that are already gone still count as
  // done.
  expect([told, await left()]).toEqual([
    [50, 50, 60],
    [0, 0, 0],
  ]);
  const covers = (await storage.deltas.uploadingDeltas()).flatMap(({ imageOperations }) => imageOperations);
  // Over both runs, only one of the 60 deletions carries an operation for the shared cover.
  expect(covers).toHaveLength(1);
});

test("an overdue rental is looked at once, on calendar days", async () => {
  // Between the two days the clocks go forward in many countries.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2026, 3, 2, 9) });
  const { storage, useCases } = await app();
  const rented = (day: number, days: number) =>
    new RentalModel({ rentalAt: new Date(2026, 2, day, 20).getTime(), days });
  const add = (key: string, rentals: RentalModel[]) => {
    const book = new BookModel(key, { rentals });
    return storage.books.add(book, { delta: null, key });
  };
  // 31 days from 1 March end on 1 April, which is yesterday; 30 days from 20 March end on 19
  // April.
  await add("overdue", [rented(1, 31), rented(20, 30)]);
  await add("due today", [rented(2, 31)]);
  await add("returned", [Object.assign(rented(1, 3), { returnedAt: 1 })]);
  const toReturn = async () => (await useCases.getBooksToReturn.call()).map(({ key }) => key);
  expect(await toReturn()).toEqual(["due today", "overdue"]);

  await useCases.refreshReturnDueDates.call(true);
  const book = (await storage.books.get("overdue"))!.value;
  // The return is dated at the start of the due day, though the book was borrowed at 20:00.
  const dueDay = new Date(2026, 3, 1).getTime();
  expect(book.rentals.map(({ returnedAt }) => returnedAt)).toEqual([dueDay, 0]);
  expect(book.nearestReturnDueDate).toBe(new Date(2026, 3, 19).getTime());

  vi.setSystemTime(new Date(2026, 3, 4));
  // By now the rental due on 2 April is overdue. With `false` it is marked as looked at but not
  // returned, so the call with `true` after it no longer sets a return date.
  await useCases.refreshReturnDueDates.call(false);
  await useCases.refreshReturnDueDates.call(true);
  expect((await storage.books.get("due today"))!.value.rentals[0]).toMatchObject({
    returnedAt: 0,
    hasChangedReturnedAt: true,
  });
});

test("notes are found by their words, not by the form in which they are kept", async () => {
  const { storage, useCases } = await app();
  await storage.books.add(new BookModel("Emma"), { delta: null, key: "b" });
  // The sentence is split into three runs, with escaped quotes, so a search through the raw JSON
  // would miss words that reach across them.
  const contentQuill =
    '[{"insert":"A \\"quoted\\" "},{"insert":"Bold","attributes":{"bold":true}},{"insert":" end\\n"}]';
  await useCases.addNote.call(new NoteModel({ bid: "b", contentQuill, like: true }), "n");
  await useCases.addNote.call(
    new NoteModel({ bid: "gone", bookContent: "plain insert", contentQuill: "plain" }),
    "o",
  );

  const search = async (text: string) =>
    (await useCases.getNotes.call({ filter: noteContentSearchFilter(text, ["BOOK_CONTENT"]) })).map(
      ({ key, value }) => [key, value.book?.value.title],
    );
  expect(await search('"QUOTED" bold E')).toEqual([["n", "Emma"]]);
  expect(await search("plain")).toEqual([["o", undefined]]);
  // The word is a property name in the JSON of "n" and stands in the book content of "o". Neither
  // counts: the filter was given `BOOK_CONTENT`, which keeps that field out of the search.
  expect(await search("insert")).toEqual([]);
  const counts = [{}, { bookKey: "b" }, { liked: false }, { bookKey: "b", liked: false }];
  // "n" is liked and belongs to the book, "o" is neither, so no note meets both conditions of the
  // last count.
  expect(await Promise.all(counts.map((of) => useCases.countNotes.call(of)))).toEqual([2, 1, 1, 0]);
});
