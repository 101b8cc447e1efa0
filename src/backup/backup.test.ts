import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { RemoteConfigService } from "@/cloud/RemoteConfigService";
import { BookModel } from "@/model/books/BookModel";
import { bookAddDelta } from "@/model/sync/deltaBuilders";
import { UserModel } from "@/model/sync/UserModel";
import { AppTab } from "@/platform/AppTab";
import { storedPath } from "@/platform/FileStore";
import { locate, register, resetLocator } from "@/platform/locator";
import { memoryFolder } from "@/platform/testing/memoryFiles";
import { AppEventBus } from "@/state/eventBuses";
import { SettingsBloc } from "@/state/SettingsBloc";
import { UserBloc } from "@/state/UserBloc";
import { BookRepo } from "@/storage/books/BookRepo";
import { BackupArchive } from "@/storage/copies/BackupArchive";
import { RestoreLocalDatabaseFileUseCase } from "@/storage/copies/RestoreLocalDatabaseFileUseCase";
import { dropUndoneRestore } from "@/storage/copies/replaceLiveDatabase";
import { MainDatabase } from "@/storage/databases";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { memoryServices } from "@/storage/testing/memoryServices";
import { InitialUpload } from "@/sync/first/InitialUpload";
import { MemoryCloud } from "@/sync/testing/MemoryCloud";
import { registerCloud } from "@/sync/testing/registerCloud";
import { engineOfTexts } from "@/text/texts";
import * as dialogs from "@/ui/dialogs/dialogs";
import { checkBackups } from "./auto/checkBackups";
import { runAutoBackup } from "./auto/runAutoBackup";
import { BackupListViewModel } from "./cloud/BackupListViewModel";
import { BackupPageViewModel } from "./cloud/BackupPageViewModel";
import type { BackupFile, BackupFolder, BackupStore } from "./cloud/BackupStore";
import { sendArchive } from "./cloud/sendArchive";
import { DriveBackupStore } from "./drive/DriveBackupStore";
import { driveFailure, GoogleBackupAccount } from "./drive/GoogleBackupAccount";
import { ICloudBackupStore } from "./icloud/ICloudBackupStore";
import type { ICloudFolder } from "./icloud/ICloudFolder";
import { whileReplacing } from "./whileSyncRests";

const DAY = 86_400_000;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date"] });
  vi.spyOn(console, "error").mockImplementation(() => {});
});
afterEach(async () => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  await resetLocator();
});

/** As a backup holds it. */
async function ownDatabase(): Promise<Blob> {
  await locate(BookRepo).count();
  return new Blob([await locate(AppTab).databases.read(locate(MainDatabase).path)]);
}

function signIn(): void {
  const user = UserModel.create("a@b.example", [], { uid: "me" });
  user.dbVersion = 7;
  register(UserBloc, () => ({ user, isSignedIn: true }) as UserBloc);
}

test("the account of a signed-in reader gets restored data, and keeps its own when they did not come", async () => {
  const { syncEvents } = await memoryServices();
  const events: string[] = [];
  syncEvents.listen(({ type }) => events.push(type));
  const results = locate(InitialSyncResultRepo);
  const [fails, database] = [() => Promise.reject(new Error("broken")), await ownDatabase()];
  const restore = () => new RestoreLocalDatabaseFileUseCase().call(database);

  await whileReplacing(restore, "restore");
  expect(await results.upload.load()).toBeNull();
  signIn();
  await expect(whileReplacing(fails, "restore")).rejects.toThrow();
  expect(await results.upload.load()).toBeNull();
  expect(events).toEqual(["stop", "start"]);

  // One that waits already, from a sign-up that was put off, is not forgotten with a restore that comes to nothing.
  await results.upload.save(results.newUpload({ reason: "sign up" }));
  await expect(whileReplacing(fails, "restore")).rejects.toThrow();
  expect(await results.upload.load()).toMatchObject({ reason: "sign up" });
  // Killed before it has replaced anything, and behind that.
  await whileReplacing(async () => {}, "restore");
  await dropUndoneRestore();
  expect(await results.upload.load()).toMatchObject({ reason: "sign up" });
  await results.setSelectorNotFinished(true);
  await whileReplacing(restore, "restore");
  await dropUndoneRestore();
  expect(await results.upload.load()).toMatchObject({ reason: "restore", replaces_account: true });
  // Whoever restores has answered whose books are to stay.
  expect(await results.isSelectorNotFinished()).toBe(false);
});

test("a restore takes nothing from the account that it needs itself, nor what another device has sent since", async () => {
  const { user, books, files } = await memoryServices();
  const [tablets, restored] = ["emma", "dune"].map((name) => `verolind_data/images/books/${name}.jpg`);
  await books.addNew(new BookModel("Dune", { image: restored }));
  const [cloud, database] = [new MemoryCloud(), await ownDatabase()];
  let isCut = true;
  registerCloud(cloud, (request) => isCut && request === "update");
  signIn();
  await user.save(locate(UserBloc).user!);
  cloud.document = locate(UserBloc).user!.toJson();
  const restore = () => whileReplacing(() => new RestoreLocalDatabaseFileUseCase().call(database), "restore");
  await restore();
  vi.setSystemTime(Date.now() + 1000);
  for (const image of [tablets!, restored!, "verolind_data/images/books/old.jpg"])
    cloud.files.set(image, new Blob(["cover"]));
  const change = bookAddDelta(new BookModel("Emma", { image: tablets }));
  await cloud.changes().upload([Object.assign(change, { did: "tablet", modelKey: "1" }).toJson()]);
  // Once more, before the upload of the first one has gone.
  await restore();
  const upload = () => locate(InitialUpload).run({ reason: "restore" }, () => {});
  await expect(upload()).rejects.toThrow();
  // Where the account doesn't name a database, it may be gone by the next start.
  for (const path of cloud.files.keys()) if (path.startsWith("db/")) cloud.files.delete(path);
  isCut = false;
  await upload();
  expect(cloud.files.has(`db/${cloud.document.dbVersion}`)).toBe(true);
  expect(cloud.taken).toHaveLength(1);
  const kept = [...cloud.files.keys()].filter((path) => path.startsWith("verolind_data/"));
  expect(kept).toEqual([tablets, restored]);
  // Not every backup brings its pictures.
  expect(await files.exists(storedPath(restored!))).toBe(true);
});

test("the reader is reminded of backups, but not too early, and not of those that he need not make", async () => {
  await memoryServices();
  vi.stubGlobal("navigator", { onLine: true });
  vi.stubGlobal("fetch", async () => new Response("{}", { status: 404 }));
  const events: unknown[] = [];
  locate(AppEventBus).listen((event) => events.push(event));
  expect(await checkBackups()).toBe(false);
  vi.setSystemTime(Date.now() + 13 * DAY);
  expect(await checkBackups()).toBe(false);
  vi.setSystemTime(Date.now() + DAY);
  expect(await checkBackups()).toBe(true);
  expect(events).toEqual([{ type: "backupReminder", days: null }]);

  locate(SettingsBloc).setUnsaved("autoBackupEnabled", true);
  expect(await checkBackups()).toBe(true);
  signIn();
  expect(await checkBackups()).toBe(true);
  expect(events.slice(1)).toEqual([{ type: "autoBackupDue" }, { type: "autoBackupDisabled" }]);
});

test("an automatic backup that fails says what is missing", async () => {
  await memoryServices();
  const texts = { checkInternetConnection: "no network", backupICloudUnavailable: "no folder" };
  engineOfTexts.addResourceBundle("en", "short", texts);
  const told: string[] = [];
  vi.spyOn(dialogs, "showMessageDialog").mockImplementation(async (text) => void told.push(text) as never);
  vi.stubGlobal("fetch", () => Promise.reject(new TypeError("Failed to fetch")));
  await runAutoBackup();
  await locate(PreferencesRepo).setBool("is_using_icloud", true);
  await runAutoBackup();
  expect(told.map((text) => /\((.*)\)/.exec(text)?.[1])).toEqual(Object.values(texts));
});

test("an automatic backup takes the place of the oldest of its kind, and of no other", async () => {
  await memoryServices();
  const fileOf = (id: string) => ({ id, name: id, size: 1, createdAt: Number(id), isDatabase: false });
  const files = { archives: [fileOf("1")], auto_backups: [..."765432"].map(fileOf) };
  const deleted: string[] = [];
  const store = {
    add: async () => {},
    list: async (folder?: BackupFolder) => (folder ? files[folder] : Object.values(files).flat()),
    delete: async ({ id }: BackupFile) => void deleted.push(id),
  };
  register(DriveBackupStore, () => store as unknown as DriveBackupStore);
  register(
    GoogleBackupAccount,
    () => ({ signInSilently: async () => true }) as unknown as GoogleBackupAccount,
  );
  await runAutoBackup();
  expect(deleted).toEqual(["2"]);
});

test("a new backup that the Drive has lost on the way is not said to be there no more", async () => {
  const { main } = await memoryServices();
  await main.database();
  const sent = sendArchive(
    "verolind.zip",
    () => Promise.reject(driveFailure(404)),
    () => {},
  );
  await expect(sent).rejects.toMatchObject({ code: "200" });
});

function shelfOfBackups() {
  let files: BackupFile[] = ["b", "a"].map((id) => ({
    id,
    name: id,
    size: 1,
    createdAt: 1,
    isDatabase: false,
  }));
  const store: BackupStore = {
    list: async () => files,
    add: async (_, tellShare) => {
      tellShare!(0.5);
      files = [{ ...files[0]!, id: "c", name: "c" }, ...files];
    },
    delete: async () => {},
    rename: async (file, name) => ({ ...file, name }),
    download: async () => new Blob(),
  };
  return store;
}

test("the list follows what is done to backups, and stays as it was when that fails", async () => {
  const store = shelfOfBackups();
  const list = new BackupListViewModel(store);
  await list.load();
  const names = () => list.state.rows.map(({ file, status }) => `${file?.name} ${status}`);
  const added = list.add();
  expect(await list.add()).toBe(false);
  expect(await added).toBe(true);
  await list.rename(list.state.rows[2]!, "A");
  expect(names()).toEqual(["c file", "b file", "A file"]);

  // The network may go once the backup is there.
  const other = new BackupListViewModel(shelfOfBackups());
  await other.load();
  vi.spyOn(other.store, "list").mockRejectedValueOnce(new Error("no network"));
  expect(await other.add()).toBe(true);
  await vi.waitFor(() => expect(other.state.rows.map(({ key }) => key)).toEqual(["c", "b", "a"]));

  for (const name of ["add", "delete", "rename"] as const) {
    vi.spyOn(store, name).mockRejectedValue(new Error("no network"));
  }
  await expect(list.add()).rejects.toThrow();
  await expect(list.delete(list.state.rows[0]!)).rejects.toThrow();
  await expect(list.rename(list.state.rows[0]!, "x")).rejects.toThrow();
  expect(names()).toEqual(["c file", "b file", "A file"]);
});

test("without a network, a connected account is not taken for none", async () => {
  await memoryServices();
  const answers = [
    () => Promise.reject(new TypeError("no network")),
    async () =>
      Response.json({ accessToken: "t", seconds: 3600, api: "", account: { email: "a@b.example" } }),
    async () => Response.json({ storageQuota: {} }),
  ];
  vi.stubGlobal("fetch", () => answers.shift()!());
  const page = new BackupPageViewModel(() => {});
  page.start();
  await vi.waitFor(() => expect(page.state).toMatchObject({ status: "failure", isUnreachable: true }));
  await page.retry();
  expect(page.state).toMatchObject({ kind: "googleDrive", isUnreachable: false });
});

test("a server that knows no Google is asked for no Drive", async () => {
  await memoryServices();
  const asked = vi.fn();
  vi.stubGlobal("fetch", asked);
  RemoteConfigService.activate({ google: false });
  expect(await locate(GoogleBackupAccount).signInSilently()).toBeNull();
  RemoteConfigService.activate({});
  expect(asked).not.toHaveBeenCalled();
});

test("who leaves his iCloud folder can go on with a Google Drive", async () => {
  await memoryServices();
  vi.stubGlobal("fetch", async () => new Response("", { status: 401 }));
  await locate(PreferencesRepo).setBool("is_using_icloud", true);
  const page = new BackupPageViewModel(() => {});
  page.start();
  await vi.waitFor(() => expect(page.state.kind).toBe("iCloud"));
  await page.logOut();
  expect([page.state.kind, page.isDriveOffered]).toEqual(["none", true]);
});

test("backups in an iCloud folder lie side by side, and go with the folder of their time", async () => {
  const { main } = await memoryServices();
  await main.database();
  const folder = memoryFolder();
  const store = new ICloudBackupStore({ open: async () => folder } as unknown as ICloudFolder);
  await store.add("archives");
  vi.setSystemTime(Date.now() + 5000);
  await store.add("auto_backups");
  const names = async () => (await store.list()).map(({ id }) => id.replace(/\d{14}/, "time"));
  expect(await names()).toEqual(["auto_backups/time/auto_backup.zip", "archives/time/verolind.zip"]);

  const [archive] = await store.list("archives");
  const renamed = await store.rename(archive!, "before the move.zip");
  expect(await names()).toContain("archives/time/before the move.zip");
  expect((await BackupArchive.open(await store.download(renamed))).constructor).toBe(BackupArchive);
  await store.delete(renamed);
  expect(await names()).toEqual(["auto_backups/time/auto_backup.zip"]);
});
