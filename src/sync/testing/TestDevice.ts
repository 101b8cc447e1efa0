import { whileReplacing } from "@/backup/whileSyncRests";
import type { JsonMap } from "@/model/JsonMap";
import { GONE_NOTES } from "@/model/sync/bookChanges";
import { UserModel } from "@/model/sync/UserModel";
import { TempNoteRepo } from "@/notes/editor/TempNoteRepo";
import type { DatabaseFiles, SqlDatabase } from "@/platform/database";
import { storedPath } from "@/platform/FileStore";
import { locate, register } from "@/platform/locator";
import { memoryDatabases } from "@/platform/testing/memoryDatabase";
import { memoryFiles } from "@/platform/testing/memoryFiles";
import { ChangeReadingsUseCase } from "@/reading/steps/ChangeReadingsUseCase";
import { DeleteReadingUseCase } from "@/reading/steps/DeleteReadingUseCase";
import { UserBloc } from "@/state/UserBloc";
import { UserDocument } from "@/state/UserDocument";
import { ChangeBookWithNotesUseCase } from "@/storage/books/ChangeBookWithNotesUseCase";
import { DeleteBookUseCase } from "@/storage/books/DeleteBookUseCase";
import { RestoreLocalDatabaseFileUseCase } from "@/storage/copies/RestoreLocalDatabaseFileUseCase";
import { dropUndoneRestore } from "@/storage/copies/replaceLiveDatabase";
import { DeleteCollectionUseCase } from "@/storage/groups/collectionUseCases";
import { RemoveTagUseCase } from "@/storage/names/tagUseCases";
import { DeleteNoteUseCase } from "@/storage/notes/DeleteNoteUseCase";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { memoryServices } from "@/storage/testing/memoryServices";
import { ApplyDownloadedDeltasUseCase } from "../ApplyDownloadedDeltasUseCase";
import { DownloadDeltas } from "../DownloadDeltas";
import { InitialDownload } from "../first/InitialDownload";
import { InitialMerge } from "../first/InitialMerge";
import { InitialUpload } from "../first/InitialUpload";
import { chooseAccountData } from "../first/openFirstSync";
import { GiveBackLostChanges } from "../GiveBackLostChanges";
import { ReuploadDb } from "../reupload/ReuploadDb";
import { UploadDeltas } from "../UploadDeltas";
import { UploadImageOnlyDeltas } from "../UploadImageOnlyDeltas";
import { editAtRandom } from "./editAtRandom";
import { registerCloud } from "./registerCloud";
import type { TestWorld } from "./TestWorld";

/** A device of the reader's, with an app that can be killed in mid-work. */
export class TestDevice {
  readonly files = memoryFiles();
  app!: Awaited<ReturnType<TestDevice["open"]>>;
  private readonly databases = memoryDatabases();
  private killAfter: (writes: number) => void = () => {};

  constructor(
    readonly name: string,
    readonly world: TestWorld,
    /** How far its clock is ahead, in milliseconds. */
    private readonly clockAhead = 0,
  ) {
    world.devices.push(this);
  }

  async start(): Promise<this> {
    this.app = await this.open();
    await dropUndoneRestore();
    return this;
  }

  /** Whatever was going on in the app, it is cut short. */
  async restart(): Promise<void> {
    this.killAfter(0);
    await this.start();
  }

  /** What the reader does, one thing after the other. */
  async use(...steps: ((app: TestDevice["app"]) => Promise<unknown>)[]): Promise<void> {
    for (const step of steps) {
      this.tick();
      await step(this.app);
    }
  }

  async edit(): Promise<void> {
    const before = await this.present();
    try {
      await editAtRandom(this, this.tick());
    } finally {
      const after = await this.present();
      this.world.add([...after.keys()].filter((key) => !before.has(key)));
      this.world.forget([...before.keys()].filter((key) => !after.has(key)));
    }
  }

  /** The device has no books of the account yet, and the reader wants to keep its own. */
  async signIn(): Promise<void> {
    const { app, world } = this;
    const user = UserModel.create("ann@example.org", [], { uid: "ann" });
    if (world.cloud.document) {
      await app.user.save(Object.assign(user, { dbVersion: world.cloud.document.dbVersion ?? 0 }));
      await app.firstSync.merge.save(app.firstSync.newMerge());
    } else {
      world.cloud.document = { ...user.toJson(), settings: null };
      await app.user.save(user);
      await app.firstSync.upload.save(app.firstSync.newUpload());
    }
  }

  /** One start of the app with some of what a sync does, in the order of the engine; it can break off anywhere. */
  async sync(): Promise<void> {
    const { random, troubles } = this.world;
    if (random.chance(troubles.kills)) this.killAfter(random.pick([0, 1, 2, 3, 4, 5, 6, 8, 10, 15, 20, 30])!);
    try {
      this.tick();
      const { document, firstSync } = this.app;
      const isMet = !(await firstSync.isPending());
      await document.pull();
      // The engine is at work while the app hears that another device has replaced the account's data.
      if (isMet && (random.chance(0.5) || !(await firstSync.isPending()))) await this.exchangeChanges();
      if (await firstSync.isPending()) await this.meetAccount();
      else await this.noteConfirmed();
    } catch {
      if (random.chance(0.5)) await this.app.firstSync.putOff().catch(() => {});
      await this.restart();
    } finally {
      this.killAfter(Number.POSITIVE_INFINITY);
    }
  }

  private async meetAccount(): Promise<void> {
    const { firstSync } = this.app;
    if (await firstSync.isSelectorNotFinished()) await this.chooseBooks();
    if (await firstSync.merge.load()) await locate(InitialMerge).run(() => {});
    else if (await firstSync.upload.load()) await locate(InitialUpload).run({ reason: "test" }, () => {});
    else await locate(InitialDownload).run({ replacesOwnData: false }, () => {});
    await this.restart();
  }

  /** The reader says whose books are to stay. */
  private async chooseBooks(): Promise<void> {
    const { firstSync } = this.app;
    const { random, confirmed } = this.world;
    this.world.wasRestored = true;
    if (random.chance(0.5)) {
      // A server that was put back may have lost what only this device could give back.
      confirmed.clear();
      return chooseAccountData();
    }
    await locate(InitialUpload).prepare({ reason: "test", replacesAccount: true });
    await firstSync.setSelectorNotFinished(false);
    await this.replaceAccount();
  }

  /** Whatever the account had until now is gone, and what was deleted before is back, unless a device still has to say so. */
  private async replaceAccount(): Promise<void> {
    const others = this.world.devices.filter((device) => device !== this);
    const unsent = await Promise.all(others.map(({ app }) => app.deltas.uploadingDeltas()));
    // Notes also go with their reading.
    const deletions = unsent
      .flat()
      .flatMap(({ method, modelKey, data }) =>
        method === "delete" ? [modelKey!] : (data[GONE_NOTES] ?? []),
      );
    this.world.replace(deletions);
  }

  private async noteConfirmed(): Promise<void> {
    const { user } = this.app;
    const isOfNow = (await user.get())!.dbVersion === this.world.cloud.document!.dbVersion;
    if (isOfNow && (await this.waiting()) === 0) this.world.confirm(await this.present());
  }

  private async exchangeChanges(): Promise<void> {
    const { app } = this;
    const { random, troubles } = this.world;
    await app.apply.applyPendingDownloadedDeltas();
    if (!(await app.giveBack.call())) return;
    await app.download.call();
    // An edit of the reader, just when it hurts.
    if (random.chance(troubles.edits)) await this.edit();
    if (random.chance(0.1)) await app.upload.call();
    this.tick();
    await app.apply.call();
    if (!random.chance(troubles.pauses)) await app.upload.call({ ignoreBackoff: true });
    if (!random.chance(troubles.pauses)) await app.uploadImages.call();
  }

  /** Makes the database of this device that of the account, in the place of the changes so far. */
  async tidyUp(): Promise<void> {
    const { user, firstSync } = this.app;
    if (await firstSync.isPending()) return;
    const old_db_version = (await user.get())!.dbVersion;
    const new_db_version = this.tick();
    this.world.tidy(new_db_version);
    if (old_db_version > 0)
      await locate(ReuploadDb).run({ ...firstSync.newReupload(), old_db_version, new_db_version }, () => {});
  }

  /** Keeps the library as a backup does. */
  async copyDatabase(): Promise<Blob> {
    return new Blob([await this.databases.read(this.app.main.path)]);
  }

  /** Puts a copy in the place of everything that this device and its account have. */
  async restore(copy: Blob): Promise<void> {
    await this.replaceAccount();
    await this.use(() => whileReplacing(() => new RestoreLocalDatabaseFileUseCase().call(copy), "restore"));
    await this.restart();
  }

  /** Gives the memory back, which is enough for some hundred devices. */
  async discard(): Promise<void> {
    for (const path of await this.databases.list()) await this.databases.remove(path);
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
    const { wasRestored, wasPutBack } = this.world;
    const isMissing = (path: string) => !wasRestored && !wasPutBack && !paths.has(storedPath(path));
    const books = await dump(app.books);
    const notes = await dump(app.notes);
    const collections = await dump(app.collections);
    // Two devices that put a book into collections at once may show these in another order. Those that are gone nobody shows.
    for (const [key, book] of Object.entries(books) as [string, JsonMap][]) {
      book.collection_keys = book.collection_keys.filter((key: string) => key in collections).sort();
      const times: number[] = book.reads.map(({ created_at }: JsonMap) => created_at);
      if (times.some((time) => this.world.wasDeleted(key, time))) books[key] = { title: book.title, times };
    }
    for (const [key, note] of Object.entries(notes) as [string, JsonMap][]) {
      // One that was written while its book was deleted elsewhere belongs to nothing.
      if (!(note.bid in books)) delete notes[key];
      // One older than all readings may join either of two that begin at once.
      const { shrunken, late, recounted } = this.world;
      if (note.type === "QUESTION" || shrunken.has(note.bid) || late.has(note.bid)) delete note.read_nth;
      // Notes are counted in units of their own, which may be an earlier length of the book.
      delete note.total_page;
      if (recounted.filter((book) => book === note.bid).length > 1)
        for (const field of ["page", "page_end", "page_type"]) delete note[field];
    }
    return {
      books,
      days: await this.days(),
      notes,
      collections,
      // One that was left over by a kill is cleaned up later.
      missing: Object.values(notes).flatMap((note) => (note as JsonMap).images.filter(isMissing)),
    };
  }

  /** What happened to books on each day, as lists and charts find it. */
  private async days(): Promise<unknown[]> {
    const db = await this.app.main.database();
    const rows = await db.query(
      "select book, day, kind from book_days where kind <> 'rule' order by 1, 2, 3",
    );
    const reads = new Set([...this.world.shrunken]);
    return rows.filter(([book]) => !reads.has(book as string));
  }

  /** Books and notes, each with its book. */
  private async present(): Promise<Map<string, string>> {
    const { books, notes } = this.app;
    return new Map([
      ...(await books.find()).map(({ key }): [string, string] => [key, key]),
      ...(await notes.find()).map(({ key, value }): [string, string] => [key, value.bid]),
    ]);
  }

  /** In a session that has ended, the reader signs in again. */
  async signInAgain(): Promise<void> {
    const { user, document, firstSync } = this.app;
    const account = this.world.cloud.document;
    if (!account?.dbVersion) return;
    await document.forget();
    await firstSync.clear();
    await user.save(UserModel.fromJson(account));
    await firstSync.setSelectorNotFinished(true);
  }

  async waiting(): Promise<number> {
    return this.app.deltas.countUploading();
  }

  /** Sessions that are gone, though their reading is not. */
  async lostSessions(): Promise<unknown[]> {
    const books = new Map((await this.app.books.find()).map(({ key, value }) => [key, value]));
    return this.world.logged.filter(({ book, reading, session }) => {
      // Others may have read on in it until they heard of that.
      if (this.world.wasDeleted(book, reading) || this.world.wasDeleted(book)) return false;
      const read = books.get(book)?.reads.find(({ createdAt }) => createdAt === reading);
      return read && !read.readTimerList.some(({ createdAt }) => createdAt === session);
    });
  }

  private tick(): number {
    return this.world.tick(this.clockAhead);
  }

  private async open() {
    const { databases, killAfter } = mortal(this.databases);
    const services = await memoryServices(databases, this.files);
    const { cloud, fails } = this.world;
    registerCloud(cloud, (request) => fails(`${this.name}: ${request}`));
    const document = locate(UserDocument);
    register(UserBloc, () => ({ load: () => document.pull(), user: {} }) as unknown as UserBloc);
    this.killAfter = killAfter;
    return {
      ...services,
      changeBookWithNotes: locate(ChangeBookWithNotesUseCase),
      changeReadings: locate(ChangeReadingsUseCase),
      deleteBook: locate(DeleteBookUseCase),
      deleteReading: locate(DeleteReadingUseCase),
      deleteNote: locate(DeleteNoteUseCase),
      draft: locate(TempNoteRepo),
      deleteCollection: locate(DeleteCollectionUseCase),
      removeTag: locate(RemoveTagUseCase),
      document,
      firstSync: locate(InitialSyncResultRepo),
      giveBack: locate(GiveBackLostChanges),
      download: locate(DownloadDeltas),
      apply: locate(ApplyDownloadedDeltasUseCase),
      upload: locate(UploadDeltas),
      uploadImages: locate(UploadImageOnlyDeltas),
    };
  }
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

function withoutTimes(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(withoutTimes);
  if (typeof value !== "object" || value === null) return value;
  const fields = Object.entries(value).filter(([key]) => key !== "updated_at");
  return Object.fromEntries(fields.map(([key, inner]) => [key, withoutTimes(inner)]));
}
