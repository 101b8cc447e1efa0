import { sha256Hex } from "@/model/sha256Hex";
import { VersionModel } from "@/model/VersionModel";
import { AppTab } from "@/platform/AppTab";
import { FileStore, storedPath, temporaryPath } from "@/platform/FileStore";
import { register, registerAll } from "@/platform/locator";
import { openPreferences } from "@/platform/preferences";
import { bookTable } from "@/storage/books/bookTable";
import { CleanDataFolderUseCase } from "@/storage/copies/CleanDataFolderUseCase";
import { finishReplacement } from "@/storage/copies/finishReplacement";
import { forEachAtOnce } from "@/storage/copies/forEachAtOnce";
import { MergeBackupUseCase } from "@/storage/copies/MergeBackupUseCase";
import { MergeDatabaseUseCase } from "@/storage/copies/MergeDatabaseUseCase";
import { ZipDataFolderUseCase } from "@/storage/copies/ZipDataFolderUseCase";
import { openStorage } from "@/storage/openStorage";
import { outgoingDeltas } from "@/storage/sync/deltaTables";
import { BOOK_VERSION } from "@/storage/upgrades/upgradeBooks";
import { NOTE_VERSION } from "@/storage/upgrades/upgradeNotes";
import { BareEngine } from "../bench/BareEngine";
import { fastest, timed } from "../bench/timing";
import { sampleShelf } from "../sample/sampleShelf";

const tab = AppTab.open();
// The rest waits until the databases are open here.
globalThis.copiesTab = tab;
const files = new FileStore();
const storage = openStorage(tab.databases.open, await openPreferences(tab.databases));
registerAll(storage);
register(FileStore, () => files);
register(AppTab, () => tab);

const BACKUP = `${temporaryPath}/backup.verolind`;
const images = storedPath("verolind_data/images/books");

const parts = {
  finishReplacement,

  /** A shelf of its own for each seed, with a picture for each book. */
  async fill(seed: number, { books, notes, imageSize }: { books: number; notes: number; imageSize: number }) {
    const shelf = sampleShelf({ books, notes, seed, now: new Date(2026, 5, 1) });
    await storage.books.clear({ delta: null, notify: false });
    await storage.notes.clear({ delta: null, notify: false });
    await files.remove(images);
    for (const [index, { value }] of shelf.books.entries()) {
      value.image = `verolind_data/images/books/${index}.jpg`;
      await files.write(storedPath(value.image), new Uint8Array(imageSize).fill(seed + index));
    }
    await storage.books.putAll(shelf.books, { delta: null, notify: false });
    await storage.notes.putAll(shelf.notes, { delta: null, notify: false });
    // Neither the guide nor an offer comes in between.
    await storage.preferences.setBool("read_how_to_use", true);
    await storage.preferences.setBool("sign_in_request_enabled", false);
    await storage.preferences.setInt("rewind_request_ts", Date.now() + 1e10);
  },

  async backUp(): Promise<void> {
    await files.write(BACKUP, await new ZipDataFolderUseCase().call("backup.verolind"));
  },

  async restore(): Promise<void> {
    await new CleanDataFolderUseCase().call(await files.read(BACKUP));
  },

  async merge(): Promise<void> {
    const choices = { overwriteRecords: true, overwriteSettings: true, overwriteImages: true };
    await new MergeBackupUseCase().call(await files.read(BACKUP), choices);
  },

  /** Milliseconds to pack pictures, and to read them once. */
  async timeArchive(pictures: number): Promise<[number, number]> {
    await storage.main.database();
    const names = Array.from({ length: pictures }, (_, index) => `${images}/bench${index}.jpg`);
    const content = crypto.getRandomValues(new Uint8Array(50_000));
    const picture = new Blob(Array.from({ length: 8 }, () => content));
    await forEachAtOnce(names, 24, (name) => files.write(name, picture));
    const read = await timed(() =>
      forEachAtOnce(names, 8, async (name) => (await files.read(name)).arrayBuffer()),
    );
    return [await timed(() => new ZipDataFolderUseCase().call("bench")), read];
  },

  /** Milliseconds to merge books into an empty shelf, and for the engine alone to store them with their changes. */
  async timeMerge(books: number): Promise<[number, number]> {
    const shelf = sampleShelf({ books, notes: 0, now: new Date(2026, 5, 1) });
    await storage.books.putAll(shelf.books, { delta: null, notify: false });
    const present = Object.assign(new VersionModel(), { book: BOOK_VERSION, note: NOTE_VERSION });
    await storage.versions.save(present);
    const database = new Blob([await tab.databases.read(storage.main.path)]);
    const bare = new BareEngine();
    for (const table of [bookTable, outgoingDeltas]) await bare.makeTable(table, "books");
    const choices = { overwriteRecords: false, overwriteSettings: false };
    const [merge, alone] = await fastest(
      2,
      async () => {
        await storage.books.clear({ delta: null, notify: false });
        await storage.deltas.clear();
        // A merge would copy the room that they took.
        await (await storage.main.database()).query("vacuum");
        return timed(() => new MergeDatabaseUseCase().call(database, choices));
      },
      () => bare.addBooks(shelf.books),
    );
    return [merge!, alone!];
  },

  /** Differs with any record or picture. */
  async fingerprint(): Promise<string> {
    const db = await storage.main.database();
    const records = await db.query(
      "select key, value from books union all select key, value from notes order by 1",
    );
    const pictures = (await files.filesBelow(storedPath("verolind_data/images"))).map(async ({ path }) => {
      const bytes = new Uint8Array(await (await files.read(path)).arrayBuffer());
      return [path, bytes.length, bytes[0], bytes.at(-1)];
    });
    return sha256Hex(JSON.stringify([records, await Promise.all(pictures)]));
  },
};

declare global {
  /** What tests reach from outside the page. */
  var copiesPage: typeof parts;
  var copiesTab: AppTab;
}

globalThis.copiesPage = parts;
