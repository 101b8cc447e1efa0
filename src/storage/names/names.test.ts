/*
 * Runs the use cases for tags and lists of names against storage in memory, and checks what they
 * leave in books, lists, uploading deltas and book events. taggedBooks fills the storage and
 * starts recording events; entriesOf and tagsOf turn the stored records into plain arrays for
 * comparison.
 */
import { expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { BookGroupEntry } from "@/model/groups/BookGroupEntry";
import { locate } from "@/platform/locator";
import { BookEventStreamSwitch } from "../books/BookEventStreamSwitch";
import { ReopenAllReposUseCase } from "../ReopenAllReposUseCase";
import { memoryServices } from "../testing/memoryServices";
import type { NameRepo } from "./NameRepo";
import { RebuildTagsUseCase } from "./rebuildNames";
import { TagDeltaHandler } from "./TagDeltaHandler";
import { RemoveTagUseCase, RenameTagUseCase } from "./tagUseCases";

/**
 * Book keys are joined in their stored order, so a doubled or misplaced key shows up in the
 * comparison.
 */
const entriesOf = async (list: NameRepo) =>
  (await list.find()).map(({ key, value }) => [key, value.name, value.bids.join(" ")]);

async function taggedBooks(tags: Record<string, string>) {
  const storage = await memoryServices();
  // With a null delta the set-up records no change, so the deltas checked later come from the use
  // cases alone.
  for (const [key, text] of Object.entries(tags))
    await storage.books.add(new BookModel("", { tags: text }), { delta: null, key });
  const useCases = {
    bookEvents: locate(BookEventStreamSwitch),
    renameTag: locate(RenameTagUseCase),
    removeTag: locate(RemoveTagUseCase),
    rebuildTags: locate(RebuildTagsUseCase),
    tagDeltaHandler: locate(TagDeltaHandler),
    reopenAllRepos: locate(ReopenAllReposUseCase),
  };
  const heard: string[] = [];
  // Listening starts after the books are in, so heard begins empty.
  useCases.bookEvents.listen((command) => heard.push(command));
  const tagsOf = async () => (await storage.books.find()).map(({ value }) => value.tags);
  return { storage, useCases, heard, tagsOf };
}

test("a renamed tag is renamed in its books and in the list, and other devices hear of it once", async () => {
  const { storage, useCases, heard, tagsOf } = await taggedBooks({
    k1: "#a #b",
    k2: "#xa #a",
    k3: "#xa",
    k4: "#b",
  });
  // The list disagrees with the books on purpose: "#a" stands twice, and "#b" names k2, whose book
  // lacks it. The merge must unite k1 k2, k3 and k2 k4 into four keys, with k2 once.
  const list = [
    ["#a", ["k1", "k2"]],
    ["#a", ["k3"]],
    ["#b", ["k2", "k4"]],
  ] as const;
  await storage.tags.addAll(list.map(([name, keys]) => new BookGroupEntry(name, [...keys])));

  // An empty new name, a blank old tag and an unchanged name each return before the event stream
  // is paused, so nothing is heard.
  for (const [newName, oldTag] of [
    ["", "#a"],
    ["#c", " "],
    ["#a", "#a"],
  ] as const) {
    await useCases.renameTag.call(newName, oldTag);
  }
  expect(heard).toEqual([]);
  // The blank and the comma are dropped, which gives "#b". The book with "#a #b" then holds "#b"
  // once, and "#xa" stays because only whole words match.
  await useCases.renameTag.call("# b,", "#a");
  expect(await tagsOf()).toEqual(["#b", "#xa #b", "#xa", "#b"]);
  expect(await entriesOf(storage.tags)).toEqual([[1, "#b", "k1 k2 k3 k4"]]);
  expect(await storage.deltas.uploadingDeltas()).toMatchObject([
    { type: "tag", modelKey: "#a", method: "update", data: { oldTag: "#a", newTag: "#b" } },
  ]);
  expect(heard).toEqual(["cancelBookEventStream", "listenBookEventStream"]);
});

test("a removed tag leaves its books and the list, here and where the change arrives", async () => {
  const { storage, useCases, heard, tagsOf } = await taggedBooks({ k1: "#b #a #c", k2: "#a" });
  await storage.tags.add(new BookGroupEntry("#a", ["k1", "k2"]));
  await useCases.removeTag.call("#a");
  // A blank tag returns early and so adds no second delta.
  await useCases.removeTag.call(" ");
  expect(await tagsOf()).toEqual(["#b #c", ""]);
  expect(await entriesOf(storage.tags)).toEqual([]);
  const [delta, ...others] = await storage.deltas.uploadingDeltas();
  expect(others).toEqual([]);

  // A second storage plays the receiving device.
  const other = await taggedBooks({ k1: "#b #a" });
  await other.useCases.tagDeltaHandler.applyDelete(delta!);
  expect(await other.tagsOf()).toEqual(["#b"]);
  expect(await other.storage.deltas.countUploading()).toBe(0);

  // A delete delta carries no oldTag, so reading it fails before any rename.
  await expect(useCases.tagDeltaHandler.applyUpdate(delta!)).rejects.toThrow("oldTag");
  // Even when rewriting the books fails, the stream must be listened to again.
  vi.spyOn(storage.books, "rewrite").mockRejectedValue(new Error("disk"));
  await expect(useCases.removeTag.call("#b")).rejects.toThrow("disk");
  expect(heard.at(-1)).toBe("listenBookEventStream");
});

// No book matches here, yet the list entry changes and both deltas are made.
test("a tag whose books are gone can still be renamed and removed", async () => {
  const { storage, useCases } = await taggedBooks({});
  await storage.tags.add(new BookGroupEntry("#a", ["gone"]));
  await useCases.renameTag.call("#b", "#a");
  expect(await entriesOf(storage.tags)).toEqual([[1, "#b", "gone"]]);
  await useCases.removeTag.call("#b");
  expect(await entriesOf(storage.tags)).toEqual([]);
  expect((await storage.deltas.uploadingDeltas()).map(({ modelKey }) => modelKey)).toEqual(["#a", "#b"]);
});

test("the lists of names are made anew from the books, after the databases were exchanged too", async () => {
  const { storage, useCases } = await taggedBooks({ k1: "#a #b", k2: "#b" });
  const { authors, publishers, tags, books } = storage;
  // Trimming makes " Kim " and "Kim" one name, and k3 is counted once for it.
  const people = { authors: [" Kim ", "Kim", "Émile"], publisher: "Lantern Press" };
  await books.add(new BookModel("", people), { delta: null, key: "k3" });
  await books.add(new BookModel("", { authors: ["Kim", " "] }), { delta: null, key: "k4" });
  await tags.add(new BookGroupEntry("#old"));

  const db = await storage.main.database();
  // Written past the repository: one value is broken JSON, the other has a number for tags.
  // Neither may stop the rebuild or add a name.
  await db.write([{ sql: "insert into books (key, value) values ('odd', '{'), ('k5', '{\"tags\":7}')" }]);

  const heard: string[] = [];
  // The "#old" entry is already stored, so only the rebuild could be heard, and without notify it
  // stays silent.
  tags.changes.listen(({ type }) => heard.push(type));
  await useCases.reopenAllRepos.call();
  expect(heard).toEqual([]);
  expect(await entriesOf(tags)).toEqual([
    [2, "#a", "k1"],
    [3, "#b", "k1 k2"],
  ]);
  expect((await entriesOf(authors)).map(([, ...entry]) => entry)).toEqual([
    ["Kim", "k3 k4"],
    ["Émile", "k3"],
  ]);
  expect(await entriesOf(publishers)).toEqual([[1, "Lantern Press", "k3"]]);
  const nextReset = (await storage.preferences.getInt("next_reset_tags_ts"))!;
  // Rounding to hours absorbs the moments between the rebuild and this check.
  expect(Math.round((nextReset - Date.now()) / 3_600_000)).toBe(7 * 24);

  await books.clear();
  await useCases.rebuildTags.call({ notify: true });
  expect(heard).toEqual(["clear"]);
});
