import { afterEach, beforeEach, expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import type { JsonMap } from "@/model/JsonMap";
import { NoteModel } from "@/model/notes/NoteModel";
import { SettingsModel } from "@/model/settings/SettingsModel";
import { UserModel } from "@/model/sync/UserModel";
import { storedPath } from "@/platform/FileStore";
import { locate, resetLocator } from "@/platform/locator";
import { UserDocument } from "@/state/UserDocument";
import { MakeLocalBackupUseCase } from "@/storage/copies/MakeLocalBackupUseCase";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { memoryServices } from "@/storage/testing/memoryServices";
import { AccountData } from "../AccountData";
import { MemoryCloud } from "../testing/MemoryCloud";
import { registerCloud } from "../testing/registerCloud";
import { UploadDeltas } from "../UploadDeltas";
import { InitialDownload } from "./InitialDownload";
import { InitialMerge } from "./InitialMerge";
import { InitialUpload } from "./InitialUpload";
import { chooseAccountData } from "./openFirstSync";

let cloud: MemoryCloud;
/** No request gets through that begins like this. */
let cut: string | null = null;

beforeEach(() => {
  cloud = new MemoryCloud();
});
afterEach(resetLocator);

async function openDevice(...titles: string[]) {
  const services = await memoryServices();
  registerCloud(cloud, (request) => cut !== null && request.startsWith(cut));
  for (const title of titles) await services.books.addNew(new BookModel(title), { key: title.slice(0, 4) });
  const user = UserModel.create("ann@example.org", [], { uid: "ann" });
  await services.user.save(Object.assign(user, { dbVersion: cloud.document?.dbVersion ?? 0 }));
  await services.settings.save(Object.assign(SettingsModel.fromJson({}), { language: titles[0] }));
  return services;
}

test("device and account both keep their books, and of what both have, the larger half holds", async () => {
  await openDevice("Emma, from the account", "Persuasion");
  await locate(InitialUpload).run({ reason: "sign up" }, () => {});
  const [database] = [...cloud.files.keys()].filter((path) => path.startsWith("db/"));

  const { books, settings, deltas } = await openDevice("Emma, from here", "Walden");
  await books.addNew(new BookModel("A long one", { description: "x".repeat(200_000) }), { key: "long" });
  await locate(InitialMerge).run(() => {});
  const titles = (await books.find()).map(({ value }) => value.title).sort();
  expect(titles).toEqual(["A long one", "Emma, from here", "Persuasion", "Walden"]);
  expect((await settings.get())!.language).toBe("Emma, from here");

  // Nothing of the account was replaced: it hears of what it lacks.
  expect([...cloud.files.keys()].filter((path) => path.startsWith("db/"))).toEqual([database]);
  const told = (await deltas.uploadingDeltas()).map(({ method, modelKey }) => `${method} ${modelKey}`);
  expect(told.sort()).toEqual(["add Wald", "add long", "update Emma"]);
});

test("an upload that is cut short again and again takes back nothing that was written meanwhile", async () => {
  const { books } = await openDevice("Emma");
  const upload = () => locate(InitialUpload).run({ reason: "sign up" }, () => {});
  for (cut of ["write", "put db/"]) await expect(upload()).rejects.toThrow();
  await books.change("Emma", (book) => Object.assign(book, { title: "Anne" }));
  cut = null;
  await upload();
  expect(await locate(InitialSyncResultRepo).isPending()).toBe(false);
});

test("the settings of a device hold for the account when its books are chosen, not when it only tidies up", async () => {
  const languageOf = () => (cloud.document!.settings as JsonMap).language;
  for (const title of ["Emma", "Persuasion"]) {
    await openDevice(title);
    await locate(InitialUpload).run({ reason: "chosen", replacesAccount: true }, () => {});
    expect(languageOf()).toBe(title);
  }
  await openDevice("Walden");
  const { dbVersion: held } = cloud.document!;
  await locate(AccountData).takeDbVersion(held + 1, { held, withSettings: false });
  expect([cloud.document!.dbVersion, languageOf()]).toEqual([held + 1, "Persuasion"]);
});

test("the reader's own books come back that an older version had put aside when it was cut short", async () => {
  await openDevice("Emma, from the account");
  await locate(InitialUpload).run({ reason: "sign up" }, () => {});

  const { books, files } = await openDevice("Walden");
  const cover = storedPath("verolind_data/images/books/walden.jpg");
  await files.write(cover, "cover");
  await locate(MakeLocalBackupUseCase).call("local_backup", "sim_1.db");
  await books.clear({ delta: null });
  await files.remove(cover);
  const { merge, newMerge } = locate(InitialSyncResultRepo);
  const local_backup_path = storedPath("local_backup/sim_1.db");
  await merge.save({ ...newMerge(), local_backup_path, db_downloaded: true });
  await locate(InitialMerge).run(() => {});
  const titles = (await books.find()).map(({ value }) => value.title).sort();
  expect(titles).toEqual(["Emma, from the account", "Walden"]);
  expect(await files.exists(cover)).toBe(true);
});

test("a picture that still has to be sent is, before the account's new data take the place of those here", async () => {
  const { notes, files } = await openDevice("Emma");
  await locate(InitialUpload).run({ reason: "sign up" }, () => {});
  const picture = "verolind_data/images/notes/1.jpg";
  await files.write(storedPath(picture), "picture");
  await notes.addNew(new NoteModel({ bid: "Emma", images: [picture] }));
  cut = "put verolind_data";
  await locate(UploadDeltas).call();
  expect(cloud.taken).toHaveLength(1);
  cut = null;
  await locate(InitialDownload).run({ replacesOwnData: false }, () => {});
  expect(cloud.files.has(picture)).toBe(true);
  // Devices that have the note by now hear of it.
  expect(cloud.taken).toHaveLength(2);
});

test("what was written since holds when the server was put back to before the account's present data", async () => {
  const { books } = await openDevice("Emma");
  const long = await books.addNew(new BookModel("A long one", { description: "x".repeat(200_000) }));
  await locate(InitialUpload).run({ reason: "sign up" }, () => {});
  const putBack = cloud.save();
  // It leaves room, so that the database doesn't grow.
  await books.remove(long);
  await locate(InitialUpload).run({ reason: "restore", replacesAccount: true }, () => {});
  await books.change("Emma", (book) => Object.assign(book, { title: "Anne" }));
  await locate(UploadDeltas).call();
  putBack();
  await locate(UserDocument).pull();
  await locate(InitialMerge).run(() => {});
  expect((await books.get("Emma"))!.value.title).toBe("Anne");
});

test("what a new device gets while it waits for the account's books joins them", async () => {
  await openDevice("Emma");
  await locate(InitialUpload).run({ reason: "sign up" }, () => {});

  const { books } = await openDevice();
  const results = locate(InitialSyncResultRepo);
  await chooseAccountData();
  await results.putOff();
  await books.addNew(new BookModel("Walden"));
  expect(await results.isSelectorNotFinished()).toBe(false);
  expect(await results.merge.load()).not.toBeNull();
  await locate(InitialMerge).run(() => {});
  expect((await books.find()).map(({ value }) => value.title).sort()).toEqual(["Emma", "Walden"]);
});
