import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { AccountCloud } from "@/cloud/AccountCloud";
import { ChangeCloud } from "@/cloud/ChangeCloud";
import { CloudConnection } from "@/cloud/CloudConnection";
import { UserCloud } from "@/cloud/UserCloud";
import { BookModel } from "@/model/books/BookModel";
import { UserModel } from "@/model/sync/UserModel";
import { ConnectivityService } from "@/platform/ConnectivityService";
import { storedPath } from "@/platform/FileStore";
import { locate, register, resetLocator } from "@/platform/locator";
import { memoryDatabases } from "@/platform/testing/memoryDatabase";
import { memoryFiles } from "@/platform/testing/memoryFiles";
import { UserBloc } from "@/state/UserBloc";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { memoryServices } from "@/storage/testing/memoryServices";
import { AccountData } from "@/sync/AccountData";
import { ApplyDownloadedDeltasUseCase } from "@/sync/ApplyDownloadedDeltasUseCase";
import { DownloadDeltas } from "@/sync/DownloadDeltas";
import { InitialDownload } from "@/sync/first/InitialDownload";
import { InitialMerge } from "@/sync/first/InitialMerge";
import { InitialUpload } from "@/sync/first/InitialUpload";
import { resumeFirstSync } from "@/sync/first/openFirstSync";
import { findDueReupload } from "@/sync/reupload/findDueReupload";
import { ReuploadDb } from "@/sync/reupload/ReuploadDb";
import { UploadDeltas } from "@/sync/UploadDeltas";
import { openTestCloud } from "./testing/openTestCloud.ts";

let cloud: Awaited<ReturnType<typeof openTestCloud>>;

beforeAll(async () => {
  cloud = await openTestCloud();
});
afterAll(() => cloud.close());
beforeEach(() => void vi.spyOn(console, "error").mockImplementation(() => {}));
afterEach(async () => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  await resetLocator();
});

const PASSWORD = "correct horse";
const cover = (title: string) => `verolind_data/images/books/${title}.jpg`;

/** One device with its own data. `open` starts the app there; what was open on another one is gone then. */
class Device {
  private readonly databases = memoryDatabases();
  private readonly files = memoryFiles();
  private readonly send = cloud.device();
  /** The request that doesn't get through, counted from the start. */
  failingRequest = 0;

  async open() {
    const services = await memoryServices(this.databases, this.files);
    let requests = 0;
    const send: typeof fetch = async (input, init) => {
      if (++requests === this.failingRequest) throw new TypeError("Failed to fetch");
      return this.send(input, init);
    };
    register(CloudConnection, () => new CloudConnection(send));
    return services;
  }

  async addBooks(...titles: string[]): Promise<void> {
    const { books } = await this.open();
    for (const title of titles) {
      await this.files.write(storedPath(cover(title)), `cover of ${title}`);
      await books.addNew(new BookModel(title, { image: cover(title) }), { key: title });
    }
  }

  async signIn(email: string): Promise<void> {
    const { user } = await this.open();
    const accounts = locate(AccountCloud);
    const { id } = await accounts.signIn(email, PASSWORD).catch(() => accounts.signUp(email, PASSWORD));
    const document = await locate(UserCloud).read();
    await user.save(
      document ? UserModel.fromJson(document) : UserModel.create(email, ["password"], { uid: id }),
    );
  }

  /** Until it is done: it is cut off at the failing request, and the app starts anew. */
  async run(work: () => Promise<unknown>): Promise<void> {
    for (let start = 0; start < 3; start++) {
      await this.open();
      const isDone = await work().then(
        () => true,
        () => false,
      );
      if (isDone) return;
      this.failingRequest = 0;
    }
    throw new Error("It never ends");
  }

  upload = () => this.run(() => locate(InitialUpload).run({ reason: "test" }, () => {}));
  download = (replacesOwnData: boolean) =>
    this.run(() => locate(InitialDownload).run({ replacesOwnData }, () => {}));
  merge = () => this.run(() => locate(InitialMerge).run(() => {}));

  /** One start of the app. Answers whether there was something to do. */
  async reupload(): Promise<boolean> {
    const { user } = await this.open();
    register(ConnectivityService, () => ({ isConnected: () => true }) as ConnectivityService);
    const learn = async () => {
      const document = await locate(UserCloud).read();
      const before = await user.get();
      const after = UserModel.fromJson(document!);
      await user.save(after);
      return { before, after };
    };
    register(UserBloc, () => ({ load: learn }) as unknown as UserBloc);
    // Without an answer there is nothing to begin.
    const known = await learn().catch(() => null);
    if (!known) return true;
    expect(await resumeFirstSync(known)).toBe(false);
    const due = await findDueReupload();
    if (due) await locate(ReuploadDb).run(due, () => {});
    return due !== null;
  }

  async follow(): Promise<void> {
    await this.open();
    await locate(DownloadDeltas).call();
    await locate(ApplyDownloadedDeltasUseCase).call();
    await locate(UploadDeltas).call();
  }

  async shelf() {
    const { books } = await this.open();
    const titles = (await books.find()).map(({ value }) => value.title).sort();
    const files = await this.files.filesIn(storedPath("verolind_data/images/books"));
    const covers = files.map(({ path }) => path.split("/").at(-1)!.slice(0, -4)).sort();
    expect(await locate(InitialSyncResultRepo).isPending()).toBe(false);
    return { titles, covers };
  }
}

const both = (...titles: string[]) => ({ titles, covers: titles });

test("a shelf goes to the account, another device takes it, a third one joins in, and all go on together", {
  timeout: 60_000,
}, async () => {
  const [phone, tablet, computer] = [new Device(), new Device(), new Device()];
  await phone.addBooks("Dune", "Emma");
  await phone.signIn("ann@example.org");
  await phone.upload();

  await tablet.addBooks("Old");
  await tablet.signIn("ann@example.org");
  await tablet.download(true);
  expect((await tablet.shelf()).titles).toEqual(["Dune", "Emma"]);
  await tablet.addBooks("Persuasion");
  await tablet.follow();
  await phone.follow();
  expect(await phone.shelf()).toEqual(both("Dune", "Emma", "Persuasion"));

  await computer.addBooks("Walden");
  await computer.signIn("ann@example.org");
  await computer.merge();
  const joined = both("Dune", "Emma", "Persuasion", "Walden");
  expect(await computer.shelf()).toEqual(joined);

  // Written while nobody knew of the joined data, which travel like any other change.
  await phone.addBooks("Ulysses");
  for (const device of [computer, phone, phone, computer]) await device.follow();
  expect(await phone.shelf()).toEqual(both("Dune", "Emma", "Persuasion", "Ulysses", "Walden"));
  expect(await computer.shelf()).toEqual(await phone.shelf());
});

test("cut off at any request, a first sync still comes to its end with all books and covers", {
  timeout: 180_000,
}, async () => {
  const account = new Device();
  await account.addBooks("Dune", "Emma");
  await account.signIn("ben@example.org");
  await account.upload();
  for (let request = 1; request < 18; request += 3) {
    const [joining, taking] = [new Device(), new Device()];
    await joining.addBooks("Emma", `Walden ${request}`);
    await joining.signIn("ben@example.org");
    joining.failingRequest = request;
    await joining.merge();
    await joining.follow();
    await taking.signIn("ben@example.org");
    taking.failingRequest = Math.ceil(request / 2);
    await taking.download(true);
    const shelf = await taking.shelf();
    expect(shelf, `request ${request}`).toEqual(await joining.shelf());
    expect(shelf.titles).toEqual(expect.arrayContaining(["Dune", "Emma", `Walden ${request}`]));
    expect(shelf.covers).toEqual(shelf.titles);
  }
});

test("a new database takes the place of many changes, whatever cuts it off, and other devices go on with it", {
  timeout: 120_000,
}, async () => {
  vi.spyOn(console, "debug").mockImplementation(() => {});
  vi.useFakeTimers({ toFake: ["Date"] });
  // At the safety copy, at the document, when it is read again, and when the changes go.
  for (const request of [3, 7, 8, 10]) {
    const email = `fay${request}@example.org`;
    const [phone, tablet] = [new Device(), new Device()];
    await phone.addBooks("Dune");
    await phone.signIn(email);
    await phone.upload();
    await tablet.signIn(email);
    await tablet.download(true);
    // Its own changes come back in the account's order.
    for (const title of ["Emma", "Persuasion"]) {
      await phone.addBooks(title);
      for (let time = 0; time < 2; time++) await phone.follow();
      vi.advanceTimersByTime(8 * 24 * 60 * 60 * 1000);
    }
    await locate(UserCloud).update({ force_reupload_db: true }, "operator");

    phone.failingRequest = request;
    while (await phone.reupload()) phone.failingRequest = 0;
    // The latest ones stay for a while.
    const left = await locate(ChangeCloud).read({ after: 0, limit: 9 });
    expect(left.map(({ model_key }) => model_key)).toEqual(["Persuasion"]);
    expect(await locate(AccountData).getAvailableDbVersions()).toHaveLength(1);

    await tablet.addBooks("Walden");
    await tablet.signIn(email);
    await tablet.download(false);
    await phone.follow();
    expect(await tablet.shelf()).toEqual(both("Dune", "Emma", "Persuasion", "Walden"));
    expect(await phone.shelf()).toEqual(await tablet.shelf());
  }
});
