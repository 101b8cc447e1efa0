import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { AccountCloud } from "@/cloud/AccountCloud";
import { CloudConnection } from "@/cloud/CloudConnection";
import { LiveCloud } from "@/cloud/LiveCloud";
import { UserCloud } from "@/cloud/UserCloud";
import { EventStream } from "@/platform/EventStream";
import { locate, register, resetLocator } from "@/platform/locator";
import { memoryDatabases } from "@/platform/testing/memoryDatabase";
import { memoryFiles } from "@/platform/testing/memoryFiles";
import { AuthService } from "@/state/AuthService";
import { AppEventBus } from "@/state/eventBuses";
import { SettingsBloc } from "@/state/SettingsBloc";
import { UserBloc } from "@/state/UserBloc";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { memoryServices } from "@/storage/testing/memoryServices";
import { openTestCloud } from "./testing/openTestCloud.ts";

let cloud: Awaited<ReturnType<typeof openTestCloud>>;

beforeAll(async () => {
  cloud = await openTestCloud();
});
afterAll(() => cloud?.close());
beforeEach(() => {
  for (const level of ["error", "debug"] as const) vi.spyOn(console, level).mockImplementation(() => {});
});
afterEach(async () => {
  vi.restoreAllMocks();
  await resetLocator();
});

const PASSWORD = "correct horse 1";

/** One device that the app is opened on; what was open on another one is gone then. */
class Device {
  private readonly databases = memoryDatabases();
  private readonly files = memoryFiles();
  private send = cloud.device();
  isOffline = false;
  readonly news = new EventStream<"user" | "opened">();
  private storage: Awaited<ReturnType<typeof memoryServices>> | undefined;

  async open() {
    const { preferences } = this.storage ?? {};
    this.storage = await memoryServices(this.databases, this.files);
    // What a device remembers outlives the app.
    if (preferences) register(preferences.constructor as never, () => preferences);
    const send: typeof fetch = async (input, init) => {
      if (this.isOffline) throw new TypeError("Failed to fetch");
      return this.send(input, init);
    };
    register(CloudConnection, () => new CloudConnection(send));
    const live = { open: vi.fn(), close: vi.fn(), news: this.news };
    register(LiveCloud, () => live as unknown as LiveCloud);
    await locate(SettingsBloc).load();
    const user = locate(UserBloc);
    const loaded = await user.load();
    return { user, auth: locate(AuthService), settings: locate(SettingsBloc), live, loaded };
  }

  /** As after 400 days. */
  endSession(): void {
    this.send = cloud.device();
  }

  async signIn(email: string) {
    const { user, auth } = await this.open();
    const result = await user.findUserFromRemote("signInEmail", await auth.signInWithEmail(email, PASSWORD));
    await locate(InitialSyncResultRepo).clear();
    return result;
  }
}

let readers = 0;

/** A reader with an account, on the device where he made it. */
async function signUp() {
  const [phone, email] = [new Device(), `reader${++readers}@example.org`];
  const { user, auth } = await phone.open();
  const made = await user.findUserFromRemote("signUpEmail", await auth.signUpWithEmail(email, PASSWORD));
  expect(made).toMatchObject({ error: "ERROR_NEED_TO_SIGN_UP", user: { email, providerIds: ["password"] } });
  await user.createUser(Object.assign(made.user!, { name: "Ann" }));
  await locate(InitialSyncResultRepo).clear();
  return { phone, email };
}

test("name and settings follow the reader, also what he changed without a network", async () => {
  const { phone, email } = await signUp();
  const tablet = new Device();
  expect(await tablet.signIn(email)).toMatchObject({ error: "", user: { name: "Ann" } });

  const onTablet = await tablet.open();
  onTablet.settings.change((settings) => {
    settings.noteFont.size = 21;
  });
  await onTablet.settings.update();
  await onTablet.user.updateUser({ name: "Anna" });

  phone.isOffline = true;
  const offline = await phone.open();
  expect(offline.user).toMatchObject({ isSignedIn: true, needsSignIn: false, user: { name: "Ann" } });
  offline.settings.change((settings) => {
    settings.dayStartHour = 4;
  });
  await offline.settings.update();
  phone.isOffline = false;
  phone.news.send("opened");
  await expect.poll(() => offline.user.user?.name).toBe("Anna");
  expect(offline.settings.settings).toMatchObject({ dayStartHour: 4, noteFont: { size: 21 } });

  const again = await tablet.open();
  expect(again.settings.settings).toMatchObject({ dayStartHour: 4, noteFont: { size: 21 } });
});

test("when the session has ended, the reader is still known, and goes on after the next sign-in", async () => {
  const { phone, email } = await signUp();
  phone.endSession();
  const { user, auth } = await phone.open();
  expect(user).toMatchObject({ isSignedIn: true, needsSignIn: true, user: { name: "Ann" } });

  const refused = await user.findUserFromRemote("signInEmail", await auth.signInWithEmail(email, "wrong"));
  expect(refused.error).toBe("wrong-password");
  expect(user.user).not.toBeNull();
  const back = await user.findUserFromRemote("signInEmail", await auth.signInWithEmail(email, PASSWORD));
  expect(back).toMatchObject({ error: "", isBack: true });
  expect(user.needsSignIn).toBe(false);
});

test("the account of somebody else ends the first one's stay on the device", async () => {
  const [{ phone }, { email }] = [await signUp(), await signUp()];
  phone.endSession();
  const { user, auth } = await phone.open();
  const other = await user.findUserFromRemote("signInEmail", await auth.signInWithEmail(email, PASSWORD));
  expect(other).toMatchObject({ error: "ERROR_ANOTHER_ACCOUNT", user: { name: "Ann" } });
  expect(user).toMatchObject({ isSignedIn: false, user: null });
  expect(await locate(AccountCloud).current()).toBeNull();
});

test("a server that can't be reached is no reason to sign up anew, and a sign-out reaches it later", async () => {
  const { phone, email } = await signUp();
  const tablet = new Device();
  const { user, auth } = await tablet.open();
  const attempt = await auth.signInWithEmail(email, PASSWORD);
  tablet.isOffline = true;
  expect(await user.findUserFromRemote("signInEmail", attempt)).toMatchObject({
    error: "unreachable",
    user: null,
  });
  expect(user.isSignedIn).toBe(false);
  tablet.isOffline = false;
  expect(await locate(AccountCloud).current()).not.toBeNull();
  await tablet.open();
  await expect.poll(() => locate(AccountCloud).current()).toBeNull();
  expect((await phone.open()).user.isSignedIn).toBe(true);
});

test("news of other devices: replaced data are to be fetched, and a deleted account is left", async () => {
  const { phone } = await signUp();
  const { user, loaded } = await phone.open();
  expect(loaded.before?.dbVersion).toBe(0);
  const heard: string[] = [];
  locate(AppEventBus).listen(({ type }) => heard.push(type));
  const results = locate(InitialSyncResultRepo);

  await locate(UserCloud).update({ dbVersion: 7 }, "tablet");
  phone.news.send("user");
  await expect.poll(() => heard).toEqual(["dbVersionChanged"]);
  expect(await results.download.load()).not.toBeNull();
  expect(user.user?.dbVersion).toBe(7);

  // What this device has stored itself is no news.
  await results.clear();
  await results.upload.save({ ...results.newUpload(), new_db_version: 8 });
  await locate(UserCloud).update({ dbVersion: 8 }, "phone");
  expect(await user.load()).toMatchObject({ before: { dbVersion: 7 }, after: { dbVersion: 8 } });
  expect(await results.download.load()).toBeNull();
  await results.clear();

  await locate(UserCloud).write({ active: false }, "tablet");
  phone.news.send("user");
  await expect.poll(() => heard).toEqual(["dbVersionChanged", "accountDeletedElsewhere"]);
  expect((await phone.open()).loaded.after?.active).toBe(false);
});
