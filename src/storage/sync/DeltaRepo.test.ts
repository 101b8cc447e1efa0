import { afterEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { DeltaModel } from "@/model/sync/DeltaModel";
import { tagDeleteDelta } from "@/model/sync/deltaBuilders";
import { memoryDatabases } from "@/platform/testing/memoryDatabase";
import { memoryStorage } from "../testing/memoryStorage";

const DAY = 86_400_000;

afterEach(() => {
  vi.useRealTimers();
});

function downloaded(createdAt: number, { uploadedAt = 0, modelKey = "b1" } = {}): DeltaModel {
  const delta = new DeltaModel({}, "update", { type: "book", modelKey });
  return Object.assign(delta, { did: "other", createdAt, uploadedAt });
}

test("a record and its change are kept together, or lost together", async () => {
  const { books, main, deltas, syncEvents } = await memoryStorage();
  let signals = 0;
  syncEvents.listen(() => signals++);
  const { key } = await books.addNew(new BookModel("Emma"));
  expect(await deltas.uploadingDeltas()).toMatchObject([
    { type: "book", modelKey: key, method: "add", data: { title: "Emma" } },
  ]);
  expect(signals).toBe(1);

  const db = await main.database();
  await db.write([{ sql: "drop table outgoing_deltas" }]);
  await expect(books.addNew(new BookModel("Lost"))).rejects.toThrow();
  await expect(books.change(key, (book) => Object.assign(book, { title: "Lost" }))).rejects.toThrow();
  expect((await books.find()).map(({ value }) => value.title)).toEqual(["Emma"]);
  expect(signals).toBe(1);
});

test("no two changes bear one name, whatever the clock does and however often the app starts", async () => {
  vi.useFakeTimers({ toFake: ["Date"], now: 5000 });
  const databases = memoryDatabases();
  const { deltas } = await memoryStorage(databases);
  await Promise.all([1, 2, 3].map((number) => deltas.saveDelta(tagDeleteDelta(`#${number}`))));
  for (const { docId } of await deltas.uploadingDeltas()) await deltas.removeUploading(docId);

  vi.setSystemTime(4000);
  const restarted = await memoryStorage(databases);
  await restarted.deltas.saveDelta(tagDeleteDelta("#4"));
  const [delta] = await restarted.deltas.uploadingDeltas();
  expect(delta).toMatchObject({ createdAt: 5003, did: await restarted.deviceId.get() });
  expect(await restarted.deviceId.get()).toBe(await (await memoryStorage(databases)).deviceId.get());
});

test("a change is neither lost nor doubled when the app ends while it is handed on", async () => {
  const databases = memoryDatabases();
  const { deltas, main } = await memoryStorage(databases);
  await deltas.saveDelta(tagDeleteDelta("#a"));
  const db = await main.database();
  const outgoing = await db.query("select key, value from outgoing_deltas");
  await deltas.uploadingDeltas();
  expect(await db.query("select * from outgoing_deltas")).toEqual([]);
  await db.writeMany("insert into outgoing_deltas (key, value) values (?, ?)", outgoing);

  const restarted = await memoryStorage(databases);
  expect(await restarted.deltas.countUploading()).toBe(1);
  expect(await db.query("select * from outgoing_deltas")).toEqual([]);
});

test("waiting uploads keep what is noted on them, and come in the order of the changes", async () => {
  const { deltas } = await memoryStorage();
  for (const tag of ["#a", "#b"]) await deltas.saveDelta(tagDeleteDelta(tag));
  const [first] = await deltas.uploadingDeltas();
  await deltas.updateUploading(Object.assign(first!, { attemptCount: 3, quarantined: true }));
  expect(await deltas.uploadingDeltas()).toMatchObject([
    { modelKey: "#a", attemptCount: 3, quarantined: true },
    { modelKey: "#b", attemptCount: 0 },
  ]);
  await deltas.removeUploading("");
  expect(await deltas.countUploading()).toBe(0);
});

test("changes of other devices wait in the order of the cloud; a deleted record needs none of its own", async () => {
  const { deltas, books } = await memoryStorage();
  const [early, late] = [downloaded(2, { uploadedAt: 10 }), downloaded(1, { uploadedAt: 20 })];
  await deltas.putDownloaded(late);
  await deltas.putDownloaded(early);
  expect((await deltas.downloadedDeltas()).map(({ docId }) => docId)).toEqual(["2-other", "1-other"]);

  const { key } = await books.addNew(new BookModel("Emma"));
  await deltas.putPending(downloaded(3, { modelKey: key }));
  await deltas.addPendingDownloadedDeltas([
    Object.assign(downloaded(3), { method: "delete" }),
    downloaded(4, { modelKey: "other" }),
  ]);
  expect((await deltas.getPending("3-other"))?.method).toBe("update");
  await books.remove((await books.get(key))!);
  expect((await deltas.pendingDownloadedDeltas()).map(({ docId }) => docId)).toEqual(["4-other"]);
  expect((await deltas.uploadingDeltas()).map(({ method }) => method)).toEqual(["add", "delete"]);
});

test("an applied change is remembered for 30 days", async () => {
  vi.useFakeTimers({ toFake: ["Date"], now: 100 * DAY });
  const { deltas } = await memoryStorage();
  await deltas.markApplied(downloaded(1));
  vi.advanceTimersByTime(2 * DAY);
  await deltas.markApplied(downloaded(2));
  vi.advanceTimersByTime(29 * DAY);
  await deltas.markApplied(downloaded(3));
  const known = [1, 2, 3].map((time) => deltas.isApplied(downloaded(time)));
  expect(await Promise.all(known)).toEqual([false, true, true]);
});
