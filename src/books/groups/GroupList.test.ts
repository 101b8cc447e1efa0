/*
 * Runs one `GroupList` of collections against stores in memory and changes what lies beneath it
 * step by step: a book, the sort setting, a name, the typed text, a deletion. After each step it
 * waits until the list shows the expected names and book counts in order. The steps build on each
 * other, so their order matters.
 */
import { afterEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { CollectionModel } from "@/model/groups/CollectionModel";
import { locate, resetLocator } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { AddBookUseCase } from "@/storage/books/AddBookUseCase";
import { DeleteCollectionUseCase, UpdateCollectionUseCase } from "@/storage/groups/collectionUseCases";
import { memoryServices } from "@/storage/testing/memoryServices";
import { collectionKind } from "../collections/collectionKind";
import { GroupList } from "./GroupList";

afterEach(() => resetLocator());

test("a list of collections follows them, their books and the chosen order", async () => {
  const { collections } = await memoryServices();
  const deleteCollection = locate(DeleteCollectionUseCase);
  const updateCollection = locate(UpdateCollectionUseCase);
  const addBook = locate(AddBookUseCase);
  // `Promise.all` answers in the order of the names, whichever is stored first. The times 1, 2 and
  // 3 make "Young" the newest.
  const [old, , young] = await Promise.all(
    ["Old", "Middle", "Young"].map((name, index) =>
      collections.addNew(
        Object.assign(new CollectionModel(name), { createdAt: index + 1, updatedAt: index + 1 }),
      ),
    ),
  );
  const list = new GroupList(collectionKind);
  list.start();
  // The list reloads some time after a change, so this tries again until names, counts and order
  // all match.
  const shows = (...lines: string[]) =>
    vi.waitFor(() =>
      expect(list.state.entries.map(({ group, bookCount }) => `${group.value.name} ${bookCount}`)).toEqual(
        lines,
      ),
    );
  await shows("Young 0", "Middle 0", "Old 0");

  await addBook.call(new BookModel("Dune", { collectionKeys: [old!.key] }));
  await shows("Young 0", "Middle 0", "Old 1");
  locate(SettingsBloc).change((settings) => {
    settings.collectionSortType = "updatedDesc";
  });
  await locate(SettingsBloc).update();
  // "Old" leads although it began with the lowest time, 1: getting a book counted as a change to
  // it.
  await shows("Old 1", "Young 0", "Middle 0");
  await updateCollection.change(young!.key, (collection) => {
    collection.name = "Grown up";
  });
  await shows("Grown up 0", "Old 1", "Middle 0");
  // Capitals don't matter: "Grown up" and "Old" have an o, "Middle" has none.
  list.typed.find("o");
  await shows("Grown up 0", "Old 1");
  await deleteCollection.call(old!);
  await shows("Grown up 0");
  // The count follows the typed text as well: "Middle" still exists but isn't counted.
  expect(list.state.count).toBe(1);
  list.dispose();
});
