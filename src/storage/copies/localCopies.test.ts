import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { FileCloud } from "@/cloud/FileCloud";
import { BookModel } from "@/model/books/BookModel";
import { NoteModel } from "@/model/notes/NoteModel";
import { UserModel } from "@/model/sync/UserModel";
import { storedPath } from "@/platform/FileStore";
import { register, resetLocator } from "@/platform/locator";
import { fileBaseName } from "@/text/fileBaseName";
import { memoryServices } from "../testing/memoryServices";
import { AutoLocalBackupUseCase } from "./AutoLocalBackupUseCase";
import { readZip } from "./archive/readZip";
import { deleteDanglingImages } from "./deleteDanglingImages";
import { ImagePool } from "./ImagePool";
import { MakeLocalBackupUseCase } from "./MakeLocalBackupUseCase";
import { ZipLocalBackupUseCase } from "./ZipLocalBackupUseCase";

const DAY = 86_400_000;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2026, 5, 1) });
  vi.spyOn(console, "error").mockImplementation(() => {});
});
afterEach(async () => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  await resetLocator();
});

async function shelf() {
  const services = await memoryServices();
  const { files } = services;
  await services.main.database();
  const picture = (name: string) => storedPath(`verolind_data/images/${name}`);
  return {
    ...services,
    picture,
    addPicture: (name: string) => files.write(picture(name), `picture ${name}`),
    pooled: async () =>
      (await files.filesBelow(storedPath("local_backup/images"))).map(({ path }) => fileBaseName(path)),
    copies: async (folder = "local_backup") =>
      (await files.filesIn(storedPath(folder))).map(({ path }) => fileBaseName(path)),
  };
}

test("copies share their pictures, and the last one that needs a picture takes it along", async () => {
  const { addPicture, pooled, files, picture } = await shelf();
  const pool = new ImagePool();
  await addPicture("books/a");
  await pool.register("1.db");
  await addPicture("notes/b");
  const write = vi.spyOn(files, "copy");
  await pool.register("2.db");
  expect(write).toHaveBeenCalledTimes(1);
  expect(await pooled()).toEqual(["a", "b"]);
  await files.remove(picture("books/a"));
  await pool.restoreImages("1.db");
  expect(await files.exists(picture("books/a"))).toBe(true);
  await pool.release(["1.db", "unknown"]);
  expect(await pooled()).toEqual(["a", "b"]);
  await pool.release(["2.db"]);
  expect(await pooled()).toEqual([]);
});

test("without room for the new pictures, a copy keeps the records and what is there already", async () => {
  const { addPicture, pooled, files, copies } = await shelf();
  const make = new MakeLocalBackupUseCase();
  await addPicture("books/a");
  await make.call("local_backup", "1.db");
  await addPicture("books/b");
  await addPicture("books/c");
  vi.spyOn(files, "copy").mockRejectedValueOnce(new Error("disk full"));
  await make.call("local_backup", "2.db");
  expect(await pooled()).toEqual(["a"]);
  expect(await copies()).toContain("2.db");
  expect((await new ImagePool().imagesOf("2.db")).map(({ path }) => path)).toEqual(["books/a"]);
});

test("a damaged list of pictures costs no copy its pictures", async () => {
  const { addPicture, pooled, files } = await shelf();
  const make = new MakeLocalBackupUseCase();
  await addPicture("books/a");
  await make.call("local_backup", "1.db");
  await make.call("import_rollback_backup", "2.db");
  await files.write(storedPath("local_backup/image_pool_metadata.json"), '{"backups": {"1.d');
  const pool = new ImagePool();
  await pool.release(["1.db"]);
  expect(await pooled()).toEqual(["a"]);
  const archive = await new ZipLocalBackupUseCase().call(
    await files.read(storedPath("import_rollback_backup/2.db")),
  );
  expect((await readZip(archive)).map(({ name }) => name)).toEqual(["new_verolind.db", "images/books/a"]);
});

test("a copy a day, ten at most, none older than a month", async () => {
  const { copies, addPicture, pooled } = await shelf();
  const autoBackup = new AutoLocalBackupUseCase();
  await new MakeLocalBackupUseCase().call("restore_rollback_backup", "backup_1.db");
  await addPicture("notes/left.jpg");
  for (let day = 0; day < 12; day++) {
    await autoBackup.call();
    await autoBackup.call();
    vi.setSystemTime(Date.now() + DAY + 1);
  }
  const names = await copies();
  expect(names.filter((name) => name.startsWith("auto_"))).toHaveLength(10);
  expect(await copies("restore_rollback_backup")).toEqual(["backup_1.db"]);
  vi.setSystemTime(Date.now() + 31 * DAY);
  await autoBackup.call();
  expect(await copies("restore_rollback_backup")).toEqual([]);
  expect((await copies()).filter((name) => name.endsWith(".db"))).toHaveLength(1);
  expect(await pooled()).toEqual([]);
});

test("a daily copy that failed is tried again", async () => {
  const { copies, files } = await shelf();
  const autoBackup = new AutoLocalBackupUseCase();
  vi.spyOn(files, "write").mockRejectedValueOnce(new Error("disk full"));
  await autoBackup.call();
  expect(await copies()).toEqual([]);
  await autoBackup.call();
  expect((await copies()).filter((name) => name.startsWith("auto_"))).toHaveLength(1);
});

test("a copy that the app was ended over has its pictures from the next day on", async () => {
  const { addPicture, files, picture } = await shelf();
  await addPicture("books/a");
  await files.write(storedPath("local_backup/auto_1.db"), "copied, but not its pictures");
  await new AutoLocalBackupUseCase().call();
  await files.remove(picture("books/a"));
  await new ImagePool().restoreImages("auto_1.db");
  expect(await files.exists(picture("books/a"))).toBe(true);
});

test("pictures that belong to nothing go, but not one that is about to be used", async () => {
  const { addPicture, files, picture, books, notes, preferences, user } = await shelf();
  const names = ["books/shown.jpg", "books/left.jpg", "notes/shown.jpg", "notes/left.jpg", "notes/draft.jpg"];
  for (const name of names) await addPicture(name);
  await books.addNew(new BookModel("Emma", { image: "verolind_data/images/books/shown.jpg" }));
  await notes.addNew(new NoteModel({ images: ["verolind_data/images/notes/shown.jpg"] }));
  await preferences.setString("temp_note_value", '{"images":["verolind_data/images/notes/draft.jpg"]}');
  const left = async () => {
    const there = await Promise.all(names.map((name) => files.exists(picture(name))));
    return names.filter((_, index) => there[index]);
  };
  await deleteDanglingImages();
  expect(await left()).toEqual(names);
  vi.setSystemTime(Date.now() + 2 * DAY);
  await deleteDanglingImages();
  expect(await left()).toEqual(names);
  const deletedInCloud: string[] = [];
  register(FileCloud, () => ({ delete: async (path: string) => void deletedInCloud.push(path) }) as never);
  await user.save(UserModel.create("a@b.example", [], { uid: "me" }));
  await deleteDanglingImages({ force: true });
  expect(await left()).toEqual(names.filter((name) => !name.includes("left")));
  const unused = ["books", "notes"].map((folder) => `verolind_data/images/${folder}/left.jpg`);
  expect(deletedInCloud).toEqual(unused);
});
