import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { ChangeCloud } from "@/cloud/ChangeCloud";
import { CloudError, UnreachableError } from "@/cloud/CloudConnection";
import { DiagnosticCloud } from "@/cloud/DiagnosticCloud";
import { FileCloud } from "@/cloud/FileCloud";
import { LiveCloud } from "@/cloud/LiveCloud";
import { UserCloud } from "@/cloud/UserCloud";
import { BookModel } from "@/model/books/BookModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { NoteModel } from "@/model/notes/NoteModel";
import { bookAddDelta } from "@/model/sync/deltaBuilders";
import { UserModel } from "@/model/sync/UserModel";
import { ConnectivityService } from "@/platform/ConnectivityService";
import { EventStream } from "@/platform/EventStream";
import { storedPath } from "@/platform/FileStore";
import { locate, register } from "@/platform/locator";
import { AuthService } from "@/state/AuthService";
import { UserBloc } from "@/state/UserBloc";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { SyncHealthRepo } from "@/storage/sync/SyncHealthRepo";
import { SyncMarks } from "@/storage/sync/SyncMarks";
import { memoryServices } from "@/storage/testing/memoryServices";
import { DownloadDeltas } from "./DownloadDeltas";
import { SyncBloc } from "./SyncBloc";
import { MemoryCloud } from "./testing/MemoryCloud";

const HOUR = 3_600_000;

beforeEach(() => {
  // The cloud in memory counts from there.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout", "Date"], now: Date.UTC(2026, 0, 1) });
  vi.stubGlobal("document", Object.assign(new EventTarget(), { visibilityState: "visible" }));
  vi.spyOn(console, "error").mockImplementation(() => {});
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

async function openApp() {
  const cloud = new MemoryCloud();
  const server = { isAway: false, refuses: "" };
  cloud.refuses = (change) => change.model_key === server.refuses;
  const services = await memoryServices();
  const news = new EventStream();
  register(ChangeCloud, () => cloud.changes(() => server.isAway));
  register(FileCloud, () => cloud.pictures(() => server.isAway));
  register(UserCloud, () => cloud.user(() => server.isAway));
  register(LiveCloud, () => ({ news, open: () => {}, close: () => {} }) as unknown as LiveCloud);
  register(DiagnosticCloud, () => ({ putFailLog: async () => {} }) as unknown as DiagnosticCloud);
  register(
    ConnectivityService,
    () => ({ isConnected: () => true, listen: () => () => {} }) as unknown as ConnectivityService,
  );
  await services.user.save(UserModel.create("ann@example.org", ["password"], { uid: "ann" }));
  const engine = locate(SyncBloc);
  await engine.start();
  const rest = () =>
    vi.waitFor(() => expect(engine.activityState).toBe("idle"), { timeout: 5_000, interval: 5 });
  const health = () => locate(SyncHealthRepo).load();
  return { ...services, cloud, server, news, engine, rest, health };
}

test("a server that is away for a day puts nothing aside, and all goes on by itself", async () => {
  const { books, deltas, cloud, server, health } = await openApp();
  server.isAway = true;
  await books.addNew(new BookModel("Emma"));
  for (let hour = 0; hour < 24; hour++) await vi.advanceTimersByTimeAsync(HOUR);
  expect(await deltas.uploadingDeltas()).toMatchObject([{ attemptCount: 0, quarantined: false }]);

  server.isAway = false;
  await vi.advanceTimersByTimeAsync(200_000);
  await vi.waitFor(() => expect(cloud.taken).toHaveLength(1));
  await vi.waitFor(async () => expect(await health()).toMatchObject({ pendingUploadCount: 0 }));
});

test("what could not be fetched is fetched before the next change is sent", async () => {
  const { books, cloud, server, engine, rest } = await openApp();
  await rest();
  const emma = bookAddDelta(new BookModel("Emma")).toJson();
  await cloud.changes().upload([{ ...emma, type: "book", model_key: "1", did: "tablet" }]);
  server.isAway = true;
  engine.requestDownload();
  await rest();
  server.isAway = false;
  await books.addNew(new BookModel("Walden"));
  await vi.waitFor(() => expect(cloud.taken).toHaveLength(2));
  await rest();
  expect(await books.count()).toBe(2);
});

test("a change that is refused again and again rests, and holds up only those of its record", async () => {
  const { books, cloud, server, deltas, health, rest } = await openApp();
  // So long that the next change goes in a request of its own.
  const description = "long".repeat(130_000);
  const { key } = await books.addNew(new BookModel("Refused", { description }), { key: "1" });
  server.refuses = key;
  await books.change(key, (book) => Object.assign(book, { title: "Refused, too" }));
  await books.addNew(new BookModel("Emma"), { key: "2" });
  for (let minute = 0; minute < 10; minute++) {
    await vi.advanceTimersByTimeAsync(60_000);
    await rest();
  }
  await vi.waitFor(async () => expect(await health()).toMatchObject({ quarantinedCount: 1 }));
  expect((await deltas.uploadingDeltas()).map(({ attemptCount }) => attemptCount)).toEqual([5, 0]);
  expect(cloud.taken.map(({ model_key }) => model_key)).toEqual(["2"]);

  server.refuses = "";
  await vi.advanceTimersByTimeAsync(HOUR);
  await vi.waitFor(() => expect(cloud.taken).toHaveLength(3));
});

test("pictures that an account has no room for keep no smaller one waiting, and are not all tried", async () => {
  const { books, files, cloud, rest } = await openApp();
  await rest();
  const sending = vi.spyOn(locate(FileCloud), "put");
  sending.mockImplementation(async (path, { size }) => {
    if (size > 5) throw new CloudError("account-full", 507);
    cloud.files.set(path, new Blob());
  });
  const pathOf = (size: number) => `verolind_data/images/books/${size}.jpg`;
  for (const size of [20, 30, 40, 3]) {
    await files.write(storedPath(pathOf(size)), "x".repeat(size));
    await books.addNew(new BookModel(`${size}`, { image: pathOf(size) }));
  }
  await vi.waitFor(() => expect([...cloud.files.keys()]).toEqual([pathOf(3)]));
  await rest();
  sending.mockClear();
  await books.addNew(new BookModel("Emma"));
  await vi.waitFor(() => expect(cloud.taken).toHaveLength(5));
  await rest();
  expect(sending).toHaveBeenCalledTimes(1);
});

test("a picture that an account has no room for is tried ever more seldom, and counts as still to be sent", async () => {
  const { books, files, cloud, rest, health } = await openApp();
  await rest();
  const image = "verolind_data/images/books/a.jpg";
  await files.write(storedPath(image), "a");
  const sending = vi.spyOn(locate(FileCloud), "put").mockRejectedValue(new CloudError("account-full", 507));
  await books.addNew(new BookModel("Emma", { image }));
  for (let step = 0; step < 60; step++) {
    await vi.advanceTimersByTimeAsync(10_000);
    await rest();
  }
  expect(cloud.taken).toHaveLength(1);
  expect(sending.mock.calls.length).toBeLessThan(10);
  expect(await health()).toMatchObject({ pendingUploadCount: 1 });
  sending.mockRestore();
  await vi.advanceTimersByTimeAsync(HOUR);
  await vi.waitFor(() => expect(cloud.files.has(image)).toBe(true));
  await vi.waitFor(async () => expect(await health()).toMatchObject({ pendingUploadCount: 0 }));
});

test("once it has stopped, nothing touches the databases any more", async () => {
  const { books, cloud, syncEvents, deltas, engine } = await openApp();
  for (let number = 0; number < 5; number++) await books.addNew(new BookModel(`Book ${number}`));
  await syncEvents.stop();
  const sent = cloud.taken.length;
  expect((await deltas.countUploading()) + sent).toBe(5);
  // The checks at the start of the app may only be done by now.
  await engine.start();
  await books.addNew(new BookModel("Emma"));
  await vi.advanceTimersByTimeAsync(HOUR);
  expect(cloud.taken).toHaveLength(sent);
  syncEvents.send({ type: "start" });
  await vi.waitFor(() => expect(cloud.taken).toHaveLength(6));
});

test("until device and account have met, nothing goes between them", async () => {
  const { books, cloud, engine } = await openApp();
  await engine.stop();
  await locate(InitialSyncResultRepo).setSelectorNotFinished(true);
  await engine.start();
  await books.addNew(new BookModel("Emma"));
  await vi.advanceTimersByTimeAsync(HOUR);
  expect(cloud.taken).toEqual([]);
});

test("all changes of the account come, however many there are", async () => {
  const { books, cloud, engine } = await openApp();
  for (let number = 0; number < 25; number++) await books.addNew(new BookModel(`Book ${number}`));
  await vi.waitFor(() => expect(cloud.taken).toHaveLength(25), { timeout: 5_000 });
  await engine.stop();
  const marks = locate(SyncMarks);
  await marks.saveLastDownloaded(0);
  void locate(DownloadDeltas).call();
  await vi.waitFor(async () => expect(await marks.lastDownloaded()).toBe(cloud.taken[24]!.uploaded_at), {
    timeout: 5_000,
  });
});

test("what could not be sent goes, though something else is fetched first", async () => {
  const { books, cloud, server, engine, rest } = await openApp();
  await rest();
  server.isAway = true;
  await books.addNew(new BookModel("Emma"));
  await vi.waitFor(() => expect(console.error).toHaveBeenCalled());
  await rest();
  server.isAway = false;
  engine.requestDownload();
  await rest();
  await vi.advanceTimersByTimeAsync(60_000);
  await vi.waitFor(() => expect(cloud.taken).toHaveLength(1));
});

test("a cover that can't be fetched holds its book up for a moment alone", async () => {
  const { books, cloud, engine, rest } = await openApp();
  await rest();
  const image = "verolind_data/images/books/a.jpg";
  const emma = bookAddDelta(new BookModel("Emma", { image })).toJson();
  cloud.files.set(image, new Blob(["a"]));
  await cloud.changes().upload([{ ...emma, type: "book", model_key: "1", did: "tablet" }]);
  const fetching = vi.spyOn(locate(FileCloud), "get").mockRejectedValue(new UnreachableError());
  engine.requestDownload();
  await rest();
  expect(await books.count()).toBe(0);
  fetching.mockRestore();
  await vi.advanceTimersByTimeAsync(60_000);
  await vi.waitFor(async () => expect(await books.count()).toBe(1));
});

test("a picture that can't be sent with its note follows later", async () => {
  const { notes, files, cloud } = await openApp();
  const images = ["a", "b"].map((name) => `verolind_data/images/notes/${name}.jpg`);
  for (const image of images) await files.write(storedPath(image), image);
  const pictures = locate(FileCloud);
  const { put } = pictures;
  const sending = vi.spyOn(pictures, "put").mockImplementation(async (path, content) => {
    if (path.endsWith("b.jpg")) throw new UnreachableError();
    return put(path, content);
  });
  await notes.addNew(new NoteModel({ bid: "1", images }));
  await vi.waitFor(() => expect(cloud.taken).toHaveLength(1), { timeout: 5_000 });
  sending.mockImplementation(put);
  await vi.advanceTimersByTimeAsync(HOUR);
  await vi.waitFor(() => expect(cloud.files.size).toBe(2), { timeout: 5_000 });
});

test("a server that was put back gets again all that it lost, also when the reader writes before that is known", async () => {
  const { books, cloud, server, rest } = await openApp();
  const putBack = cloud.save();
  const list = Array.from({ length: 250 }, (_, index) => `${index}`);
  await books.saveChanges(
    list.map((key) => ({ record: new KeyedRecord(key, new BookModel(key)), stored: null })),
  );
  await vi.waitFor(() => expect(cloud.taken).toHaveLength(250), { timeout: 5_000 });
  await rest();
  server.isAway = true;
  await books.addNew(new BookModel("Dune"), { key: "dune" });
  await rest();
  putBack();
  server.isAway = false;
  await vi.advanceTimersByTimeAsync(HOUR);
  const keys = () => cloud.taken.map(({ model_key }) => model_key);
  await vi.waitFor(() => expect(keys()).toEqual([...list, "dune"]), { timeout: 5_000 });
});

test("an account that the server doesn't know any more gets its books before any change", async () => {
  const { books, user, cloud, news, rest } = await openApp();
  register(AuthService, () => ({ currentUser: async () => ({ uid: "ann" }) }) as unknown as AuthService);
  const ann = Object.assign((await user.get())!, { dbVersion: 7 });
  await user.save(ann);
  cloud.document = ann.toJson();
  await locate(UserBloc).load();
  await books.addNew(new BookModel("Emma"));
  await vi.waitFor(() => expect(cloud.taken).toHaveLength(1));
  await rest();
  Object.assign(cloud, { taken: [], document: null });
  news.send("opened");
  await vi.waitFor(() => expect(cloud.document).not.toBeNull());
  await rest();
  news.send("opened");
  await rest();
  expect(cloud.taken).toEqual([]);
  expect(await locate(InitialSyncResultRepo).upload.load()).not.toBeNull();
});
