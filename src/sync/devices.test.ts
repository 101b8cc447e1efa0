import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { ChangeCloud } from "@/cloud/ChangeCloud";
import { DiagnosticCloud } from "@/cloud/DiagnosticCloud";
import { FileCloud } from "@/cloud/FileCloud";
import { BookModel } from "@/model/books/BookModel";
import { PageLogModel } from "@/model/books/PageLogModel";
import { PurchaseModel } from "@/model/books/PurchaseModel";
import { ReadTimerLogModel } from "@/model/books/ReadTimerLogModel";
import { CollectionModel } from "@/model/groups/CollectionModel";
import type { JsonMap } from "@/model/JsonMap";
import { NoteModel } from "@/model/notes/NoteModel";
import type { DatabaseFiles, SqlDatabase } from "@/platform/database";
import { storedPath } from "@/platform/FileStore";
import { locate, register } from "@/platform/locator";
import { memoryDatabases } from "@/platform/memoryDatabase";
import { memoryFiles } from "@/platform/memoryFiles";
import { ChangeBookWithNotesUseCase } from "@/storage/books/ChangeBookWithNotesUseCase";
import { DeleteBookUseCase } from "@/storage/books/DeleteBookUseCase";
import { DeleteCollectionUseCase } from "@/storage/groups/collectionUseCases";
import { memoryServices } from "@/storage/memoryServices";
import { RemoveTagUseCase } from "@/storage/names/tagUseCases";
import { DeleteNoteUseCase } from "@/storage/notes/DeleteNoteUseCase";
import { ApplyDownloadedDeltasUseCase } from "./ApplyDownloadedDeltasUseCase";
import { DownloadDeltas } from "./DownloadDeltas";
import { MemoryCloud } from "./testing/MemoryCloud";
import { UploadDeltas } from "./UploadDeltas";
import { UploadImageOnlyDeltas } from "./UploadImageOnlyDeltas";

const RUNS = 15;
const STEPS = 60;

/** The same numbers for the same run, so that one that fails can be looked at. */
function randomBy(seed: number) {
  let state = seed * 2_654_435_761 + 1;
  const next = () => {
    state = Math.imul(state ^ (state >>> 15), 1 | state);
    state ^= state + Math.imul(state ^ (state >>> 7), 61 | state);
    return ((state ^ (state >>> 14)) >>> 0) / 4_294_967_296;
  };
  return {
    chance: (share: number) => next() < share,
    pick: <T>(list: readonly T[]): T | undefined => list[Math.floor(next() * list.length)],
  };
}
type Random = ReturnType<typeof randomBy>;

let now = 0;
let keys = 0;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date"] });
  now = Date.UTC(2026, 0, 1);
  vi.spyOn(console, "error").mockImplementation(() => {});
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** No two devices do anything in the same moment. */
function tick(): number {
  now += 1_000;
  vi.setSystemTime(now);
  return now;
}

/** Databases that go away in mid-work, as they do when the app is killed. */
function mortal(databases: DatabaseFiles) {
  let writesLeft = Number.POSITIVE_INFINITY;
  const live = async <T>(work: () => Promise<T>): Promise<T> => {
    if (--writesLeft < 0) throw new Error("killed");
    return work();
  };
  const open = async (path: string): Promise<SqlDatabase> => {
    const db = await databases.open(path);
    return {
      query: (sql, params) => db.query(sql, params),
      write: (statements) => live(() => db.write(statements)),
      writeMany: (sql, rows) => live(() => db.writeMany(sql, rows)),
      close: () => db.close(),
    };
  };
  return {
    databases: { ...databases, open },
    killAfter: (writes: number) => {
      writesLeft = writes;
    },
  };
}

class Device {
  private readonly databases = memoryDatabases();
  private readonly files = memoryFiles();
  private killAfter: (writes: number) => void = () => {};
  private app!: Awaited<ReturnType<Device["open"]>>;

  constructor(
    readonly name: string,
    private readonly cloud: MemoryCloud,
    private readonly random: Random,
    private readonly troubles = { network: 0, kills: 0, edits: 0 },
  ) {}

  async start(): Promise<this> {
    this.app = await this.open();
    return this;
  }

  /** Whatever was going on in the app, it is cut short. */
  async restart(): Promise<void> {
    this.killAfter(0);
    await this.start();
  }

  async edit(): Promise<void> {
    const { random, app } = this;
    tick();
    const books = await app.books.find();
    const book = random.pick(books);
    const notes = await app.notes.find();
    const note = random.pick(notes);
    const collection = random.pick(await app.collections.find());
    const change = (edit: (book: BookModel) => void) => app.changeBookWithNotes.call(book!.key, edit);
    const edits: (() => Promise<unknown>)[] = [
      () => app.books.addNew(new BookModel(`Book ${now}`, { tags: "#a" }), { key: `b${++keys}` }),
    ];
    if (book) {
      const reading = random.pick(book.value.reads);
      edits.push(
        () => change((value) => Object.assign(value, { title: `Title ${this.name} ${now}` })),
        () =>
          change((value) => {
            value.newRead("READING");
            value.curPage = 0;
          }),
        () => change((value) => void value.purchases.push(new PurchaseModel({ memo: this.name, from: "" }))),
        () =>
          change((value) => Object.assign(value, { tags: `${value.tags} #${random.pick(["a", "b", "c"])}` })),
        () => change((value) => Object.assign(value, { totalPage: random.pick([100, 200, 300])! })),
        async () => {
          const bid = book.key;
          const path = `verolind_data/images/notes/${now}.jpg`;
          const images = random.chance(0.3) ? [path] : [];
          for (const image of images) await this.files.write(storedPath(image), image);
          const made = new NoteModel({ bid, images, readNth: reading?.nth ?? 0, page: 10 });
          made.totalPage = book.value.totalPage;
          made.type = reading ? "THOUGHT" : "QUESTION";
          made.contentQuill = JSON.stringify([{ insert: `${this.name} ${now}\n` }]);
          await app.notes.addNew(made, { key: `n${++keys}` });
        },
      );
      if (random.chance(0.2)) edits.push(() => app.deleteBook.call(book));
      if (collection)
        edits.push(() =>
          change((value) =>
            Object.assign(value, { collectionKeys: [...new Set([...value.collectionKeys, collection.key])] }),
          ),
        );
      if (reading) {
        const ofReading = (edit: (read: NonNullable<typeof reading>, value: BookModel) => void) =>
          change((value) => {
            const read = value.readingByNumber(reading.nth);
            if (read) edit(read, value);
            value.refreshDerivedFields();
          });
        const log = async () => {
          await ofReading((read, value) => {
            read.readTimerList.push(new ReadTimerLogModel({ elapsedSec: 60 }));
            read.pageLogList.push(new PageLogModel({ page: (now / 1000) % 100 }));
            read.followPageLogs(value);
          });
          this.logged.push({ book: book.key, reading: reading.createdAt, session: now });
        };
        edits.push(log, log, log);
        edits.push(() => ofReading((read) => Object.assign(read, { start: read.start + 1 })));
        if (random.chance(0.3))
          edits.push(() =>
            change((value) => {
              value.reads = value.reads.filter(({ nth }) => nth !== reading.nth);
              value.reads.forEach((read, index) => {
                read.nth = index + 1;
              });
              value.refreshDerivedFields();
              value.curPage = value.latestRead()?.lastPageLogValue() ?? 0;
            }),
          );
      }
    }
    if (note) {
      edits.push(() => app.notes.change(note.key, (value) => Object.assign(value, { like: !value.like })));
      edits.push(() => app.deleteNote.call(note));
    }
    edits.push(() => app.collections.addNew(new CollectionModel(`C ${now}`), { key: `c${++keys}` }));
    if (collection && random.chance(0.5)) edits.push(() => app.deleteCollection.call(collection));
    if (random.chance(0.1)) edits.push(() => app.removeTag.call(`#${random.pick(["a", "b", "c"])}`));
    await random.pick(edits)!();
  }

  readonly logged: { book: string; reading: number; session: number }[] = [];

  /** Some of what a sync does, in the order of the engine; it can break off anywhere. */
  async sync(): Promise<void> {
    const { random, app } = this;
    if (random.chance(this.troubles.kills)) this.killAfter(random.pick([0, 1, 2, 3, 4, 5, 6, 8, 10])!);
    try {
      tick();
      await app.download.call();
      // An edit of the reader, just when it hurts.
      if (random.chance(this.troubles.edits)) await this.edit();
      if (random.chance(0.1)) await app.upload.call();
      tick();
      await app.apply.call();
      if (random.chance(0.7)) await app.upload.call({ ignoreBackoff: true });
      if (random.chance(0.5)) await app.uploadImages.call();
    } catch {
      await this.restart();
    } finally {
      this.killAfter(Number.POSITIVE_INFINITY);
    }
  }

  /** All that the reader can see, but for the times of changing. */
  async content(): Promise<JsonMap> {
    const { app } = this;
    const dump = async (repo: { find(): Promise<{ key: string; value: { toJson(): JsonMap } }[]> }) =>
      Object.fromEntries(
        (await repo.find()).map(({ key, value }) => [key, withoutTimes(value.toJson())]).sort(),
      );
    const files = await this.files.filesBelow(storedPath("verolind_data/images"));
    const paths = new Set(files.map(({ path }) => path));
    const books = await dump(app.books);
    const notes = await dump(app.notes);
    for (const [key, note] of Object.entries(notes) as [string, JsonMap][]) {
      // One that was written while its book was deleted elsewhere belongs to nothing.
      if (!(note.bid in books)) delete notes[key];
      // One older than all readings may join either of two that begin at once.
      if (note.type === "QUESTION") delete note.read_nth;
      // Notes are counted in units of their own, which may be an earlier length of the book.
      delete note.total_page;
    }
    return {
      books,
      notes,
      collections: await dump(app.collections),
      // One that was left over by a kill is cleaned up later.
      missing: Object.values(notes).flatMap((note) =>
        (note as JsonMap).images.filter((path: string) => !paths.has(storedPath(path))),
      ),
    };
  }

  async waiting(): Promise<number> {
    return this.app.deltas.countUploading();
  }

  /** Sessions that are gone, though their reading is not. */
  async lostSessions(devices: readonly Device[]): Promise<unknown[]> {
    const logged = devices.flatMap((device) => device.logged);
    const books = new Map((await this.app.books.find()).map(({ key, value }) => [key, value]));
    return logged.filter(({ book, reading, session }) => {
      const read = books.get(book)?.reads.find(({ createdAt }) => createdAt === reading);
      return read && !read.readTimerList.some(({ createdAt }) => createdAt === session);
    });
  }

  private async open() {
    const { databases, killAfter } = mortal(this.databases);
    const services = await memoryServices(databases, this.files);
    const fails = () => this.random.chance(this.troubles.network);
    register(ChangeCloud, () => this.cloud.changes(fails));
    register(FileCloud, () => this.cloud.pictures(fails));
    register(DiagnosticCloud, () => ({ putFailLog: async () => {} }) as unknown as DiagnosticCloud);
    this.killAfter = killAfter;
    return {
      ...services,
      changeBookWithNotes: locate(ChangeBookWithNotesUseCase),
      deleteBook: locate(DeleteBookUseCase),
      deleteNote: locate(DeleteNoteUseCase),
      deleteCollection: locate(DeleteCollectionUseCase),
      removeTag: locate(RemoveTagUseCase),
      download: locate(DownloadDeltas),
      apply: locate(ApplyDownloadedDeltasUseCase),
      upload: locate(UploadDeltas),
      uploadImages: locate(UploadImageOnlyDeltas),
    };
  }
}

function withoutTimes(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(withoutTimes);
  if (typeof value !== "object" || value === null) return value;
  const fields = Object.entries(value).filter(([key]) => key !== "updated_at");
  return Object.fromEntries(fields.map(([key, inner]) => [key, withoutTimes(inner)]));
}

test("devices that edit, lose answers and are killed end with the same books and notes", {
  timeout: 120_000,
}, async () => {
  for (let run = 0; run < RUNS; run++) {
    const random = randomBy(run);
    const cloud = new MemoryCloud();
    const troubles = { network: 0.1, kills: 0.15, edits: 0.2 };
    const devices: Device[] = [];
    for (const name of ["phone", "tablet", "computer"]) {
      devices.push(await new Device(name, cloud, random, troubles).start());
    }
    for (let step = 0; step < STEPS; step++) {
      const device = random.pick(devices)!;
      if (random.chance(0.6)) await device.edit();
      else await device.sync();
    }
    Object.assign(troubles, { network: 0, kills: 0, edits: 0 });
    for (let round = 0; round < 12; round++) for (const device of devices) await device.sync();
    const [first, ...others] = await Promise.all(devices.map((device) => device.content()));
    for (const other of others) expect(other, `run ${run}`).toEqual(first);
    expect(first!.missing).toEqual([]);
    expect(await devices[0]!.lostSessions(devices)).toEqual([]);
    expect(await Promise.all(devices.map((device) => device.waiting()))).toEqual([0, 0, 0]);
  }
});
