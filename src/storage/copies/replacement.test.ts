import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { ReadTimerLogModel } from "@/model/books/ReadTimerLogModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { NoteModel } from "@/model/notes/NoteModel";
import { UserModel } from "@/model/sync/UserModel";
import { storedPath } from "@/platform/FileStore";
import { resetLocator } from "@/platform/locator";
import { memoryDatabases } from "@/platform/testing/memoryDatabase";
import { memoryFiles } from "@/platform/testing/memoryFiles";
import { memoryServices } from "../testing/memoryServices";
import { writeZip } from "./archive/writeZip";
import { CleanDataFolderUseCase } from "./CleanDataFolderUseCase";
import { finishReplacement } from "./finishReplacement";
import { ImagePool } from "./ImagePool";
import { MakeLocalBackupUseCase } from "./MakeLocalBackupUseCase";
import { MergeBackupUseCase } from "./MergeBackupUseCase";
import { MergeDatabaseUseCase } from "./MergeDatabaseUseCase";
import { MigrateLegacyDbUseCase } from "./MigrateLegacyDbUseCase";
import { findOlderDatabase } from "./olderDatabase";
import { RestoreLocalDatabaseFileUseCase } from "./RestoreLocalDatabaseFileUseCase";

beforeEach(() => void vi.spyOn(console, "error").mockImplementation(() => {}));
afterEach(async () => {
  vi.restoreAllMocks();
  await resetLocator();
});

const MAIN = "verolind_data/new_verolind.db";
const image = (name: string) => `verolind_data/images/books/${name}.jpg`;

async function shelf(...titles: string[]) {
  const databases = memoryDatabases();
  const files = memoryFiles();
  const services = await memoryServices(databases, files);
  await services.main.database();
  for (const title of titles) {
    await services.books.addNew(new BookModel(title, { image: image(title) }), { key: title });
    await files.write(storedPath(image(title)), `cover of ${title}`);
  }
  const seen = async () => ({
    titles: (await services.books.find()).map(({ value }) => value.title).sort(),
    covers: (await files.filesBelow("/documents")).map(({ path }) => path.split("/").at(-1)!.slice(0, -4)),
    databases: await databases.list(),
  });
  return { ...services, databases, files, seen };
}

/** The database of another shelf, as a backup holds it. */
async function databaseOf(...titles: string[]): Promise<Blob> {
  const { databases } = await shelf(...titles);
  return new Blob([await databases.read(MAIN)]);
}

async function archiveOf(...titles: string[]): Promise<Blob> {
  const covers = titles.map((title) => ({
    name: `images/books/${title}.jpg`,
    content: new Blob([`restored ${title}`]),
  }));
  return writeZip([...covers, { name: "new_verolind.db", content: await databaseOf(...titles) }]);
}

const inUse = [MAIN, "preferences.db"];

test("an archive takes the place of everything, without the changes that waited in it", async () => {
  const archive = await archiveOf("Emma", "Persuasion");
  const { seen, user, deltas } = await shelf("Dune", "Emma");
  await user.save(UserModel.create("a@b.example", [], { uid: "me" }));
  await deltas.removeUploading("");
  await new CleanDataFolderUseCase().call(archive);
  expect(await seen()).toEqual({
    titles: ["Emma", "Persuasion"],
    covers: ["Emma", "Persuasion"],
    databases: expect.arrayContaining(inUse),
  });
  expect(await user.getUid()).toBe("me");
  expect(await deltas.countUploading()).toBe(0);
  expect(await finishReplacement()).toBeNull();
});

test("what is no backup of ours changes nothing", async () => {
  const foreign = memoryDatabases();
  await (await foreign.open("a.db")).write([{ sql: "create table books (key, value)" }]);
  const setTrap = await shelf("Emma");
  await (await setTrap.main.database()).write([
    { sql: "create trigger trap after insert on books begin delete from notes; end" },
  ]);
  const database = await databaseOf("Emma");
  const inArchive = (content: Blob, name = "new_verolind.db") => writeZip([{ name, content }]);
  const archives = [
    new Blob(["no archive"]),
    (await archiveOf("Emma")).slice(0, 20_000),
    await inArchive(new Blob([await foreign.read("a.db")])),
    await inArchive(new Blob([await setTrap.databases.read(MAIN)])),
    await inArchive(database.slice(0, 8192)),
    await inArchive(database, "inside/new_verolind.db"),
    await writeZip([
      { name: "../../images/x", content: new Blob() },
      { name: "new_verolind.db", content: database },
    ]),
    await inArchive(new Blob(['{"store":"books","key":"1","value":{"title":"Em']), "verolind.db"),
  ];
  const { seen } = await shelf("Dune");
  for (const archive of archives) {
    await expect(new CleanDataFolderUseCase().call(archive)).rejects.toThrow();
    expect(await seen()).toMatchObject({ titles: ["Dune"], covers: ["Dune"] });
  }
});

const CHANGES = ["open", "put", "copy", "write", "writeMany", "whileAttached", "move", "remove"];

/** Hands everything on until `step` throws: from then on nothing works any more, as when the browser is killed. */
function untilKilled<T extends object>(target: T, step: () => void): T {
  return new Proxy(target, {
    get(from, name) {
      const value = Reflect.get(from, name);
      if (typeof value !== "function") return value;
      return async (...args: unknown[]) => {
        if (CHANGES.includes(String(name))) step();
        const result = await value.apply(from, args);
        return name === "open" ? untilKilled(result, step) : result;
      };
    },
  });
}

const restore = (archive: Blob) => new CleanDataFolderUseCase().call(archive);
const merge = (archive: Blob) =>
  new MergeBackupUseCase().call(archive, {
    overwriteRecords: true,
    overwriteSettings: true,
    overwriteImages: true,
  });

test.each([
  ["restore", restore, ["Emma", "Persuasion"]],
  ["merge", merge, ["Dune", "Emma", "Persuasion"]],
])(
  "a %s that is cut short anywhere is all there at the next start, or not at all",
  async (_, run, titles) => {
    const archive = await archiveOf("Emma", "Persuasion");
    const outcomes = new Set<string>();
    let isCut = true;
    for (let lastStep = 1; isCut; lastStep++) {
      const { databases, files } = await shelf("Dune", "Emma");
      let steps = Number.NEGATIVE_INFINITY;
      const step = () => {
        if (++steps > lastStep) throw new Error("killed");
      };
      await memoryServices(untilKilled(databases, step), untilKilled(files, step));
      steps = 0;
      await run(archive).catch(() => {});
      isCut = steps > lastStep;

      const { books } = await memoryServices(databases, files);
      const outcome = await finishReplacement();
      expect(await finishReplacement()).toBeNull();
      const shown = new Map((await books.find()).map(({ value }) => [value.title, storedPath(value.image)]));
      const found = [...shown.keys()].sort();
      const cover = await (await files.read(shown.get("Emma")!)).text();
      const isNew = found.length !== 2 || !found.includes("Dune");
      expect([found, cover]).toEqual(isNew ? [titles, "restored Emma"] : [["Dune", "Emma"], "cover of Emma"]);
      if (isCut && outcome) expect(outcome).toBe(isNew ? "finished" : "undone");
      for (const path of shown.values()) expect(await files.exists(path)).toBe(true);
      const pictures = await files.filesBelow(storedPath("verolind_data/images"));
      if (!isNew) expect(pictures.map(({ path }) => path).sort()).toEqual([...shown.values()].sort());
      outcomes.add(`${isNew} ${outcome}`);
    }
    expect([...outcomes]).toEqual(expect.arrayContaining(["false undone", "true finished", "true null"]));
  },
);

test("tables that are not what they say are made anew from their records", async () => {
  const forged = await shelf("Emma", "Dune");
  const db = await forged.main.database();
  for (const sql of [
    "create table plain as select key, value from books",
    "drop table books",
    "alter table plain rename to books",
    "drop table book_days",
  ]) {
    await db.write([{ sql }]);
  }
  const database = new Blob([await forged.databases.read(MAIN)]);
  const { books } = await shelf("Persuasion");
  await new RestoreLocalDatabaseFileUseCase().call(database);
  await books.addNew(new BookModel("Ulysses"));
  const sorted = await books.find({ sort: { field: "title", ascending: true } });
  expect(sorted.map(({ value }) => value.title)).toEqual(["Dune", "Emma", "Ulysses"]);
});

test("a single database replaces the records and leaves the pictures", async () => {
  const database = await databaseOf("Emma");
  const { seen } = await shelf("Dune");
  await new RestoreLocalDatabaseFileUseCase().call(database);
  expect(await seen()).toMatchObject({ titles: ["Emma"], covers: ["Dune"] });
});

test("an older database, one record a line, is taken", async () => {
  const lines = [
    { store: "books", key: "1", value: { title: "Emma" } },
    { store: "purchase_from", key: 3, value: { from: "Corner shop" } },
    { store: "_main", key: "version", value: { book: 9 } },
    { store: "_main", key: "sync", value: { last_applied_delta_uploaded_at: 5 } },
  ].map((record) => JSON.stringify(record));
  const { seen, versions, syncState } = await shelf("Dune");
  await new CleanDataFolderUseCase().call(
    await writeZip([{ name: "verolind.db", content: new Blob([lines.join("\n")]) }]),
  );
  expect((await seen()).titles).toEqual(["Emma"]);
  expect((await versions.get())!.book).toBe(9);
  expect(await syncState.get()).toBeNull();
});

test("the file of an older version is taken over once, and again only where nothing is lost", async () => {
  const { seen, files, books, preferences } = await shelf();
  const older = storedPath("verolind_data/verolind.db");
  const record = (title: string) => JSON.stringify({ store: "books", key: title, value: { title } });
  await files.write(older, record("Emma"));
  await new MigrateLegacyDbUseCase().call((await findOlderDatabase())!);
  expect((await seen()).titles).toEqual(["Emma"]);
  expect(await findOlderDatabase()).toBeNull();

  // An older version was still writing it.
  await files.write(older, record("Emm"));
  await files.write(storedPath("verolind_copy_in_progress"), "");
  expect(await findOlderDatabase()).toBeNull();

  // It can't be put aside: it must not come back over what is entered from now on.
  await files.write(older, record("Emma"));
  vi.spyOn(files, "move").mockRejectedValueOnce(new Error("held"));
  await new MigrateLegacyDbUseCase().call((await findOlderDatabase())!);
  expect(await findOlderDatabase()).toBeNull();

  // A first try failed, and the reader went on.
  await files.write(older, `${record("Emma")}\n${record("Dune")}`);
  vi.spyOn(files, "write").mockRejectedValueOnce(new Error("disk full"));
  await expect(new MigrateLegacyDbUseCase().call((await findOlderDatabase())!)).rejects.toThrow();
  await books.addNew(new BookModel("Persuasion"), { key: "Persuasion" });
  await new MigrateLegacyDbUseCase().call((await findOlderDatabase())!);
  expect((await seen()).titles).toEqual(["Dune", "Emma", "Persuasion"]);
  expect(await preferences.getBool("older_db_move_failed")).toBeNull();
});

test("a merge adds what is missing, and overwrites only when asked", async () => {
  const theirs = await shelf("Dune", "Emma");
  await theirs.books.change("Dune", (book) => Object.assign(book, { publisher: "Sand" }));
  await theirs.notes.addNew(new NoteModel({ bid: "Emma", page: 7 }), { key: "1" });
  const database = new Blob([await theirs.databases.read(MAIN)]);

  const { seen, books, notes, publishers, deltas } = await shelf("Dune", "Persuasion");
  await books.change("Dune", (book) => Object.assign(book, { publisher: "Mine", wishlist: true }));
  await deltas.removeUploading("");
  const merge = new MergeDatabaseUseCase();
  await merge.call(database, { overwriteRecords: false, overwriteSettings: false });
  expect((await seen()).titles).toEqual(["Dune", "Emma", "Persuasion"]);
  expect((await books.get("Dune"))!.value.publisher).toBe("Mine");
  expect(await notes.count()).toBe(1);
  await merge.call(database, { overwriteRecords: true, overwriteSettings: false });
  expect((await books.get("Dune"))!.value).toMatchObject({ publisher: "Sand" });
  expect((await publishers.find()).map(({ value }) => value.name)).toEqual(["Sand"]);
  // The reader's other devices hear of what is new, and of nothing else.
  const told = (await deltas.uploadingDeltas()).map(({ method, type, modelKey }) => [method, type, modelKey]);
  expect(told).toEqual([
    ["add", "book", "Emma"],
    ["add", "note", "1"],
    ["update", "book", "Dune"],
  ]);
});

test("a long library is merged as a whole", async () => {
  const other = await shelf();
  const titles = Array.from({ length: 1001 }, (_, index) => `Book ${index}`);
  const books = titles.map((title) => new KeyedRecord(title, new BookModel(title)));
  await other.books.putAll(books, { delta: null });
  const database = new Blob([await other.databases.read(MAIN)]);
  const { books: own } = await shelf("Dune");
  await new MergeDatabaseUseCase().call(database, { overwriteRecords: false, overwriteSettings: false });
  expect(await own.count()).toBe(1002);
});

test("a picture that a merge replaces stays for the safety copy, and other devices are told of the new one", async () => {
  const archive = await archiveOf("Dune", "Emma");
  const { books, notes, files, deltas } = await shelf("Dune", "Emma");
  await files.write(storedPath(image("Dune")), "restored Dune");
  await notes.addNew(new NoteModel({ bid: "Emma", images: [image("Emma")] }), { key: "note" });
  await deltas.removeUploading("");
  const copy = await new MakeLocalBackupUseCase().call("local_backup", "before.db");
  const coverOf = async (key: string) => {
    const { image: path } = (await books.get(key))!.value;
    return [path, await (await files.read(storedPath(path))).text()];
  };

  await merge(archive);
  const [path, content] = await coverOf("Emma");
  expect([path === image("Emma"), content]).toEqual([false, "restored Emma"]);
  expect((await notes.get("note"))!.value.images).toEqual([path]);
  expect(await coverOf("Dune")).toEqual([image("Dune"), "restored Dune"]);
  const sent = (await deltas.uploadingDeltas()).filter(({ imageOperations }) =>
    imageOperations.some(({ method, filePath }) => method === "add" && filePath === path),
  );
  expect(sent.map(({ modelKey }) => modelKey)).toEqual(["Emma", "note"]);

  await new ImagePool().restoreImages("before.db");
  await new RestoreLocalDatabaseFileUseCase().call(copy);
  expect(await coverOf("Emma")).toEqual([image("Emma"), "cover of Emma"]);
});

test("an empty picture in an archive doesn't take the place of a whole one", async () => {
  const archive = await writeZip([
    { name: "images/books/Emma.jpg", content: new Blob() },
    { name: "images/books/Dune.jpg", content: new Blob(["restored Dune"]) },
    { name: "new_verolind.db", content: await databaseOf("Emma") },
  ]);
  const { files } = await shelf("Emma");
  await merge(archive);
  expect(await (await files.read(storedPath(image("Emma")))).text()).toBe("cover of Emma");
});

test("where both libraries know a book, what was read on either side stays, and notes follow their reading", async () => {
  const reading = (day: number, fields: object = {}) =>
    new ReadRecordModel({ createdAt: day, start: day, status: "DONE", end: day + 1, ...fields });
  const shared = reading(10, { status: "READING", end: 0 });
  const session = (createdAt: number) => new ReadTimerLogModel({ createdAt, elapsedSec: 60 });
  const theirs = await shelf("Dune");
  await theirs.books.change("Dune", (book) => {
    book.reads = [reading(5), reading(10, { nth: 2, end: 12, readTimerList: [session(11)] })];
  });
  await theirs.notes.addNew(new NoteModel({ bid: "Dune", readNth: 2 }), { key: "theirs" });
  const database = new Blob([await theirs.databases.read(MAIN)]);

  const { books, notes } = await shelf("Dune");
  await books.change("Dune", (book) => {
    book.reads = [new ReadRecordModel({ ...shared, readTimerList: [session(13)] }), reading(20, { nth: 2 })];
  });
  await notes.addNew(new NoteModel({ bid: "Dune", readNth: 1 }), { key: "mine" });
  await new MergeDatabaseUseCase().call(database, { overwriteRecords: false, overwriteSettings: false });
  const { reads } = (await books.get("Dune"))!.value;
  expect(reads.map(({ nth, start, status }) => [nth, start, status])).toEqual([
    [1, 5, "DONE"],
    [2, 10, "DONE"],
    [3, 20, "DONE"],
  ]);
  expect(reads[1]!.readTimerList.map(({ createdAt }) => createdAt)).toEqual([11, 13]);
  expect((await notes.find()).map(({ value }) => value.readNth)).toEqual([2, 2]);
});

test("a merged note stays with its reading also where a list had brought in several at one time", async () => {
  const theirs = await shelf("Dune");
  await theirs.books.change("Dune", (book) => {
    book.reads = [1, 2].map((nth) => new ReadRecordModel({ nth, status: "DONE", createdAt: 1 }));
  });
  await theirs.notes.addNew(new NoteModel({ bid: "Dune", readNth: 2 }));
  const database = new Blob([await theirs.databases.read(MAIN)]);
  const { notes } = await shelf("Emma");
  await new MergeDatabaseUseCase().call(database, { overwriteRecords: false, overwriteSettings: false });
  expect((await notes.find()).map(({ value }) => value.readNth)).toEqual([2]);
});
