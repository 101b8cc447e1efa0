import { afterAll, beforeAll, describe, expect, test, vi } from "vitest";
import { AccountCloud } from "../src/cloud/AccountCloud.ts";
import { ChangeCloud } from "../src/cloud/ChangeCloud.ts";
import { CloudConnection } from "../src/cloud/CloudConnection.ts";
import { CloudFunctions } from "../src/cloud/CloudFunctions.ts";
import { FileCloud } from "../src/cloud/FileCloud.ts";
import { UserCloud } from "../src/cloud/UserCloud.ts";
import { tidyUp } from "./storage/tidyUp.ts";
import { openTestCloud } from "./testing/openTestCloud.ts";
import { type OpenClouds, ways } from "./testing/ways.ts";

const DAY_MS = 24 * 60 * 60 * 1000;

const book = (createdAt: number, device: string, key = "1") => ({
  did: device,
  created_at: createdAt,
  type: "book",
  model_key: key,
  data: { title: `Book of ${device}` },
});

describe.each(ways)("$name", ({ open, isPossible }) => {
  if (!isPossible) return test.skip("PostgreSQL is missing");

  let clouds: OpenClouds["clouds"];
  let close: OpenClouds["close"];
  let readers = 0;

  beforeAll(async () => {
    ({ clouds, close } = await open());
  });
  afterAll(() => close?.());

  function openDevice(instance = 0) {
    const send = clouds[instance]!.device();
    const connection = new CloudConnection(send);
    return {
      send,
      accounts: new AccountCloud(connection),
      changes: new ChangeCloud(connection),
      files: new FileCloud(connection),
      user: new UserCloud(connection),
      functions: new CloudFunctions(connection),
    };
  }

  /** A new reader with two devices, each at its own instance. */
  async function openReader() {
    const [phone, tablet] = [openDevice(0), openDevice(1)];
    const email = `reader${++readers}@example.org`;
    await phone.accounts.signUp(email, "correct horse");
    await tablet.accounts.signIn(email, "correct horse");
    return { phone, tablet, email };
  }

  test("both devices see one order of changes, and what was taken once never changes", async () => {
    const { phone, tablet } = await openReader();
    const first = await phone.changes.upload([book(5, "phone"), book(6, "phone")]);
    await tablet.changes.upload([book(1, "tablet")]);
    const again = await phone.changes.upload([{ ...book(5, "phone"), data: {} }, book(7, "phone")]);
    expect(again[0]).toEqual(first[0]);

    const all = await tablet.changes.read({ after: 0, limit: 100 });
    expect(all.map(({ did, created_at }) => `${created_at}-${did}`)).toEqual([
      "5-phone",
      "6-phone",
      "1-tablet",
      "7-phone",
    ]);
    expect(all[0]).toMatchObject(book(5, "phone"));
    const times = all.map((change) => change.uploaded_at as number);
    expect(times).toEqual([...new Set(times)].sort((a, b) => a - b));

    const [, second, third] = times;
    expect(await tablet.changes.read({ after: times[0]!, before: third, limit: 100 })).toEqual([all[1]]);
    expect(await tablet.changes.read({ after: 0, limit: 1 })).toEqual([all[0]]);
    await tablet.changes.deleteUntil(second!);
    expect(await phone.changes.count()).toBe(2);
    expect(await phone.functions.deleteDeltas()).toBe(true);
    expect(await phone.changes.count()).toBe(0);
  });

  test("who follows by the last time he knows misses nothing of what all devices write at once", async () => {
    const { phone, tablet } = await openReader();
    let writing = true;
    const seen: unknown[] = [];
    const read = async () => {
      const after = (seen.at(-1) as { uploaded_at: number } | undefined)?.uploaded_at ?? 0;
      const page = await tablet.changes.read({ after, limit: 500 });
      seen.push(...page);
      return page.length;
    };
    const follow = async () => {
      while (writing) await read();
      while (await read());
    };
    const write = async (device: typeof phone, name: string) => {
      for (let time = 0; time < 40; time++) {
        const changes = [0, 1, 2].map((part) => book(time * 3 + part, name));
        await device.changes.upload(changes);
      }
    };
    const following = follow();
    await Promise.all([write(phone, "a"), write(tablet, "b"), write(phone, "c"), write(tablet, "d")]);
    writing = false;
    await following;
    expect(seen).toHaveLength(4 * 40 * 3);
  });

  test("large changes come in pages that fit into memory, until one is empty", async () => {
    const { phone, tablet } = await openReader();
    const memo = "Grüße ".repeat(100_000);
    const sent = [1, 2, 3, 4, 5].map((time) => ({ ...book(time, "phone"), data: { memo } }));
    for (const change of sent) await phone.changes.upload([change]);
    const pages: Record<string, unknown>[][] = [];
    for (let after = 0; ; after = pages.at(-1)!.at(-1)!.uploaded_at as number) {
      pages.push(await tablet.changes.read({ after, limit: 500 }));
      if (pages.at(-1)!.length === 0) break;
    }
    expect(pages.map((page) => page.length)).toEqual([2, 2, 1, 0]);
    expect(pages.flat()).toEqual(sent.map((change) => expect.objectContaining(change)));
    for (const limit of [0, -1, 0.5])
      await expect(tablet.changes.read({ after: 0, limit })).rejects.toThrow("invalid");
  });

  test("however many changes there are, they are deleted up to a time and no further", async () => {
    const { phone } = await openReader();
    const { id: uid } = (await phone.accounts.current())!;
    const row = (time: number) => ({ uid, id: `${time}`, uploaded_at: time, doc: "{}" });
    for (let start = 1; start <= 12_000; start += 1000) {
      const rows = Array.from({ length: 1000 }, (_, index) => row(start + index));
      await clouds[0].db.insertInto("change").values(rows).execute();
    }
    await phone.changes.deleteUntil(11_990);
    expect(await phone.changes.count()).toBe(10);
    await phone.functions.deleteDeltas();
    expect(await phone.changes.count()).toBe(0);
  });

  test("one refused change holds back only the later ones of its record", async () => {
    const { phone } = await openReader();
    const large = { ...book(1, "phone"), data: { memo: "x".repeat(1024 * 1024) } };
    const results = await phone.changes.upload([
      large,
      book(2, "phone"),
      book(3, "phone", "2"),
      { type: "book" },
    ]);
    expect(results.map(({ error }) => error)).toEqual(["too-large", "held", undefined, "invalid"]);
    expect(await phone.changes.count()).toBe(1);
  });

  test("the other device hears of news, the one that wrote does not", async () => {
    const { phone, tablet } = await openReader();
    const heard = await Promise.all([listen(phone.send, "phone"), listen(tablet.send, "tablet")]);
    await phone.changes.upload([book(1, "phone")]);
    await expect.poll(() => heard[1]!.words).toEqual(["alive", "changes"]);
    await tablet.user.write({ name: "Ann" }, "tablet");
    await expect.poll(() => heard[0]!.words).toContain("user");
    for (const { stop } of heard) stop();
    if (clouds[0] === clouds[1]) expect(heard.map(({ words }) => words.length)).toEqual([2, 2]);
  });

  test("the user's document is written whole, then field by field", async () => {
    const { phone, tablet } = await openReader();
    expect(await phone.user.read()).toBe(null);
    await expect(phone.user.update({ name: "Ann" }, "phone")).rejects.toThrow("no-document");
    await phone.user.write(
      { name: "Ann", uid: "somebody else", settings: { theme: "light", font: 1 } },
      "phone",
    );
    await Promise.all([
      phone.user.update({ "settings.theme": "dark" }, "phone"),
      tablet.user.update({ "settings.font": 2, dbVersion: 7 }, "tablet"),
    ]);
    await expect(phone.user.update({ name: "x".repeat(3_000_000) }, "phone")).rejects.toThrow("too-large");
    // Of two devices that replace the account's data at once, the second one has to notice.
    await phone.user.update({ dbVersion: 8 }, "phone", { dbVersion: 7 });
    const late = tablet.user.update({ dbVersion: 9 }, "tablet", { dbVersion: 7 });
    await expect(late).rejects.toMatchObject({ code: "changed" });
    const { id } = (await phone.accounts.current())!;
    const settings = { theme: "dark", font: 2 };
    expect(await tablet.user.read()).toEqual({ name: "Ann", uid: id, settings, dbVersion: 8 });
  });

  test("files are there whole or not at all", async () => {
    const { phone, tablet } = await openReader();
    const path = "verolind_data/images/books/été & 1+1.jpg";
    await phone.files.put(path, new Blob(["first"]));
    await phone.files.put(path, new Blob(["second!"]));
    expect(await tablet.files.list("verolind_data/images/books")).toEqual([
      { name: "été & 1+1.jpg", size: 7 },
    ]);
    expect(await (await tablet.files.get(path))!.text()).toBe("second!");

    // It could run scripts.
    const drawing = "verolind_data/images/books/x.SVG";
    await phone.files.put(drawing, new Blob(["<svg/>"]));
    const { headers } = await phone.send(`/api/files/${drawing}`);
    expect(headers.get("Content-Type")).toBe("application/octet-stream");
    await phone.files.delete(drawing);

    const cut = { method: "PUT", body: "cut", headers: { "Content-Length": "30" } };
    expect((await phone.send("/api/files/db/1", cut)).ok).toBe(false);
    expect(await tablet.files.list("db")).toEqual([]);
    await tablet.files.delete(path);
    await tablet.files.delete(path);
    expect(await phone.files.get(path)).toBe(null);
    const tooLarge = new Blob([new Uint8Array(16 * 1024 * 1024)]);
    await expect(phone.files.put(path, tooLarge)).rejects.toThrow("too-large");
  });

  test("an erased account takes all its files along, whatever they are called", async () => {
    const { phone } = await openReader();
    const { id } = (await phone.accounts.current())!;
    for (const name of ["a b.jpg", "<é & \"1+1'>.jpg", "%20.jpg", "plain.jpg"])
      await phone.files.put(`verolind_data/images/books/${name}`, new Blob(["x"]));
    const files = () => clouds[0].files.listAll(`users/${id}`);
    expect(await files()).toHaveLength(4);
    expect(await phone.functions.deleteUser("phone")).toBe(true);
    expect(await files()).toEqual([]);
  });

  test("a session lasts longer with each use, and ends when it isn't used", async () => {
    const { phone } = await openReader();
    const { id } = (await phone.accounts.current())!;
    const { internalAdapter } = await clouds[0].accounts.$context;
    const daysLeft = async () =>
      Math.round((+(await internalAdapter.listSessions(id))[0]!.expiresAt - Date.now()) / DAY_MS);
    const endIn = (days: number) =>
      clouds[0].db
        .updateTable("session")
        .set({ expiresAt: new Date(Date.now() + days * DAY_MS).toISOString() })
        .where("userId", "=", id)
        .execute();
    const ask = () => phone.send("/api/changes/count");
    expect((await ask()).headers.getSetCookie()).toEqual([]);
    await endIn(1);
    expect((await ask()).headers.get("Set-Cookie")).toContain(`Max-Age=${(400 * DAY_MS) / 1000}`);
    expect(await daysLeft()).toBe(400);
    await endIn(-1);
    expect((await ask()).status).toBe(401);
  });

  test("tidying up looks at those whose data have changed since, and at nobody else", async () => {
    const { phone } = await openReader();
    const [{ db, files }] = clouds;
    await tidyUp(db, files);
    await db.updateTable("cloud_user").set({ doc_time: 1 }).execute();
    await phone.files.put("db/1", new Blob(["old"]));
    await phone.files.put("db/2", new Blob(["new"]));
    await phone.user.write({ dbVersion: 2 }, "phone");
    const looked = vi.spyOn(files, "list");
    await tidyUp(db, files);
    expect(looked).toHaveBeenCalledTimes(1);
    looked.mockRestore();
    expect(await phone.files.list("db")).toEqual([{ name: "2", size: 3 }]);
  });

  test("an account holds no more than it may, also when all comes at once, and has room again after a deletion", async () => {
    const { phone, tablet } = await openReader();
    const before = clouds[0].settings.limits.account;
    for (const { settings } of clouds) settings.limits.account = 1_000_000;
    const picture = (name: number) => `verolind_data/images/books/${name}.jpg`;
    const put = async (device: typeof phone, name: number) => {
      const answer = await device.files.put(picture(name), new Blob([new Uint8Array(300_000)])).catch(String);
      return answer === undefined;
    };
    const both = Array.from({ length: 12 }, (_, name) => put(name % 2 ? phone : tablet, name));
    const stored = (await Promise.all(both)).flatMap((isStored, name) => (isStored ? [name] : []));
    expect(stored).toHaveLength(3);
    expect((await phone.files.list("verolind_data/images/books")).map(({ size }) => size)).toEqual(
      Array(3).fill(300_000),
    );
    // What is cut off takes no room.
    await phone.files.delete(picture(stored[0]!));
    const cut = { method: "PUT", body: "cut", headers: { "Content-Length": "300000" } };
    for (const _ of [1, 2, 3])
      expect((await phone.send(`/api/files/${picture(1)}`, cut)).status).not.toBe(507);
    expect([await put(tablet, 20), await put(phone, 21)]).toEqual([true, false]);

    // Some words fit in, but not without end.
    const data = { memo: "x".repeat(100_000) };
    const write = (time: number) => phone.changes.upload([{ ...book(time, "phone"), data }]);
    expect((await write(1))[0]!.error).toBeUndefined();
    const describe = (id: string) =>
      tablet.send(`/api/devices/${id}`, { method: "PUT", body: JSON.stringify(data) });
    await expect(write(2)).rejects.toThrow("account-full");
    expect((await describe("tablet")).status).toBe(507);
    // Tidied up, they take less.
    await phone.files.put("db/1", new Blob([new Uint8Array(100_000)]));
    await phone.files.delete(picture(stored[1]!));
    await write(2);
    expect((await describe("tablet")).status).toBe(200);
    for (const { settings } of clouds) settings.limits.account = before;
  });

  test("who has more pictures than a lowered limit allows still gets words and databases through", async () => {
    const { phone } = await openReader();
    const before = clouds[0].settings.limits.account;
    const put = (path: string) => phone.files.put(path, new Blob([new Uint8Array(50_000)]));
    for (let name = 0; name < 10; name++) await put(`verolind_data/images/notes/${name}.jpg`);
    for (const { settings } of clouds) settings.limits.account = 300_000;
    for (const version of [1, 2]) await put(`db/${version}`);
    await phone.changes.upload([book(1, "phone")]);
    await expect(put("verolind_data/images/notes/10.jpg")).rejects.toThrow("account-full");
    for (const version of [3, 4, 5]) await put(`db/${version}`);
    await expect(put("db/6")).rejects.toThrow("account-full");
    for (const { settings } of clouds) settings.limits.account = before;
  });

  test("what was sent for safety gives way once there is no other room, but not for what has none even so", async () => {
    const { phone } = await openReader();
    const before = clouds[0].settings.limits.account;
    for (const { settings } of clouds) settings.limits.account = 300_000;
    const put = (path: string, size: number) => phone.files.put(path, new Blob([new Uint8Array(size)]));
    const archives = () => phone.files.list("backup").then(({ length }) => length);
    for (let time = 0; time < 2; time++)
      await put(`backup/${await phone.functions.setBackupZipDoc("", "test")}`, 50_000);
    await put("verolind_data/images/notes/1.jpg", 100_000);
    await expect(put("verolind_data/images/notes/2.jpg", 200_000)).rejects.toThrow("account-full");
    expect(await archives()).toBe(2);
    await put("verolind_data/images/notes/2.jpg", 100_000);
    expect(await archives()).toBe(1);
    for (const { settings } of clouds) settings.limits.account = before;
  });

  test("nobody reaches what belongs to another, or lies elsewhere", async () => {
    const [ann, ben, stranger] = [await openReader(), await openReader(), openDevice()];
    await ann.phone.files.put("db/1", new Blob(["secret"]));
    await ann.phone.changes.upload([book(1, "phone")]);
    const { id } = (await ann.phone.accounts.current())!;
    expect(await ben.phone.files.get("db/1")).toBe(null);
    expect(await ben.phone.changes.read({ after: 0, limit: 9 })).toEqual([]);
    for (const path of [
      `db/../../${id}/db/1`,
      `../${id}/db/1`,
      "db/..%2f..%2fcloud.db",
      "db/a\\b",
      "notes.txt",
    ]) {
      const address = `/api/files/${path.replaceAll("/", "%2f")}`;
      expect((await ben.phone.send(address)).status, path).toBe(404);
      expect((await ben.phone.send(address, { method: "PUT", body: "x" })).status, path).toBe(400);
    }
    for (const [method, path] of [
      ["GET", "user"],
      ["GET", "changes"],
      ["POST", "changes"],
      ["GET", "live"],
      ["GET", "files/db/1"],
      ["PUT", "files/db/1"],
      ["POST", "functions/delete_deltas"],
      ["PUT", "devices/1"],
      ["DELETE", "backups/1"],
    ])
      expect((await stranger.send(`/api/${path}`, { method })).status, path).toBe(401);
  });

  test("a page of another address changes nothing, however it asks", async () => {
    const { phone, email } = await openReader();
    await phone.files.put("db/1", new Blob(["all books"]));
    await phone.changes.upload([book(1, "phone")]);
    await phone.user.write({ name: "Ann" }, "phone");
    const foreign = [
      { "Sec-Fetch-Site": "same-site", Origin: "https://blog.example.org" },
      { "Sec-Fetch-Site": "cross-site", Origin: "null" },
      // As older browsers do.
      { "Sec-Fetch-Site": "", Origin: "http://localhost:1" },
      { "Sec-Fetch-Site": "", Origin: "null" },
    ];
    const requests = [
      ["POST", "functions/delete_user"],
      ["POST", "functions/delete_deltas"],
      ["DELETE", `changes?until=${Number.MAX_SAFE_INTEGER}`],
      ["POST", "changes", JSON.stringify({ changes: [book(2, "blog")] })],
      ["PATCH", "user", '{"name":"Ben"}'],
      ["PUT", "files/db/1", "nothing"],
      ["DELETE", "files/db/1"],
      ["POST", "auth/sign-out", "{}"],
      ["POST", "auth/sign-in/email", JSON.stringify({ email, password: "correct horse" })],
      ["POST", "account/password", "token=1"],
      ["PUT", "wake-ups", "{}"],
    ];
    for (const headers of foreign) {
      for (const [method, path, body] of requests)
        expect((await phone.send(`/api/${path}`, { method, body, headers })).status, path).toBe(403);
    }
    // Apple sends readers back by a form, which comes without cookies.
    const form = { method: "POST", body: new URLSearchParams({ state: "1" }), headers: foreign[1] };
    expect((await clouds[0].routes.request("/api/auth/callback/apple", form)).status).toBe(302);
    expect(await phone.user.read()).toMatchObject({ name: "Ann" });
    expect(await phone.changes.count()).toBe(1);
    expect(await (await phone.files.get("db/1"))!.text()).toBe("all books");
  });

  test("what nobody can read or store is refused, and written down nowhere", async () => {
    const { phone } = await openReader();
    await phone.user.write({ name: "Ann" }, "phone");
    const long = "x".repeat(300);
    const deep = (levels: number) => `{"a":${"[".repeat(levels)}${"]".repeat(levels)}}`;
    const refused = [
      ["POST", "changes", "{"],
      ["POST", "changes", "null"],
      ["PUT", "user", "[]"],
      ["PUT", "user", deep(1000)],
      ["PUT", "user", deep(20_000)],
      ["PATCH", "user", `{"${"a.".repeat(1001)}":1}`],
      ["PUT", "devices/phone", "{"],
      ["PUT", "devices/%00", "{}"],
      ["PUT", "fail-logs/1", "1"],
      ["POST", "functions/backup_user_data", ""],
      ["PUT", "wake-ups", "null"],
      ["PUT", `files/db/${long}`, "x"],
      ["DELETE", `files/verolind_data/images/books/${"%C3%BC".repeat(130)}`],
    ];
    for (const [method, path, body] of refused)
      expect([path, (await phone.send(`/api/${path}`, { method, body })).status]).toEqual([path, 400]);
    const names = ["a\0", "\ud800", ""].map((did) => book(1, did));
    expect((await phone.changes.upload(names)).map(({ error }) => error)).toEqual(Array(3).fill("invalid"));

    const counted = () =>
      clouds[0].db
        .selectFrom("rateLimit" as never)
        .selectAll()
        .execute();
    const before = (await counted()).length;
    for (const path of ["auth/1", `auth/callback/${long}`, "auth/reset-password/2"])
      expect((await phone.send(`/api/${path}`)).status).toBe(404);
    expect(await counted()).toHaveLength(before);
  });

  test("five copies of an account's data are kept, and each can be put back", async () => {
    const { phone } = await openReader();
    const large = new Blob([new Uint8Array(3 * 1024 * 1024)]);
    await phone.files.put("db/1", large);
    expect((await phone.files.get("db/1"))!.size).toBe(large.size);
    await phone.changes.upload([book(1, "phone")]);
    await phone.user.write({ dbVersion: 1, name: "Ann" }, "phone");
    for (let time = 0; time < 6; time++) expect(await phone.functions.backupUserData("", "test")).toBe(true);
    const { id: uid } = (await phone.accounts.current())!;
    const kept = await clouds[0]!.backups.list(uid);
    expect(kept).toHaveLength(5);

    await phone.functions.backupUserData("", "good data");
    await phone.files.put("db/2", new Blob(["bad"]));
    await phone.user.write({ dbVersion: 2 }, "phone");
    await phone.files.delete("db/1");
    await phone.changes.upload([book(2, "phone")]);
    const [latest] = await clouds[0]!.backups.list(uid);
    await clouds[0]!.backups.restore(uid, latest!.id, clouds[0]!.news);
    const restored = (await phone.user.read())!;
    expect(restored).toMatchObject({ name: "Ann" });
    expect((await phone.files.get(`db/${restored.dbVersion}`))!.size).toBe(large.size);
    expect((await phone.changes.read({ after: 0, limit: 9 })).map((change) => change.created_at)).toEqual([
      1,
    ]);
    await tidyUp(clouds[0]!.db, clouds[0]!.files);
    expect(await phone.files.list("db")).toEqual([{ name: String(restored.dbVersion), size: large.size }]);

    // That was the wrong one: what it took the place of is still there, and so is the oldest while it is put back.
    const [replaced, , , , oldest] = await clouds[0]!.backups.list(uid);
    const database = async () => phone.files.get(`db/${(await phone.user.read())!.dbVersion}`);
    await clouds[0]!.backups.restore(uid, oldest!.id, clouds[0]!.news);
    expect((await database())?.size).toBe(large.size);
    await clouds[0]!.backups.restore(uid, replaced!.id, clouds[0]!.news);
    expect(await (await database())!.text()).toBe("bad");
  });

  test("what is put back counts as newer than the data of a device whose clock is ahead", async () => {
    const { phone } = await openReader();
    await phone.files.put("db/1", new Blob(["good"]));
    await phone.user.write({ dbVersion: 1 }, "phone");
    await phone.functions.backupUserData("", "test");
    const ahead = Date.now() + 24 * 3_600_000;
    await phone.files.put(`db/${ahead}`, new Blob(["bad"]));
    await phone.user.write({ dbVersion: ahead }, "phone");
    const { backups, news } = clouds[0]!;
    const { id: uid } = (await phone.accounts.current())!;
    const [good] = await backups.list(uid);
    await backups.restore(uid, good!.id, news);
    const { dbVersion } = (await phone.user.read())!;
    expect(dbVersion).toBeGreaterThan(ahead);
    expect(await (await phone.files.get(`db/${dbVersion}`))!.text()).toBe("good");
  });

  test("a copy from before the first books is offered to nobody, and takes nobody's place", async () => {
    const { phone } = await openReader();
    await phone.user.write({ dbVersion: 0 }, "phone");
    await phone.files.put("db/1", new Blob(["books"]));
    await phone.functions.backupUserData("", "test");
    await phone.user.write({ dbVersion: 1 }, "phone");
    const { backups, news } = clouds[0]!;
    const { id: uid } = (await phone.accounts.current())!;
    const [empty] = await backups.list(uid);
    expect(await backups.restorable(uid)).toEqual([]);
    await expect(backups.restore(uid, empty!.id, news)).rejects.toThrow("no books");
    expect(await phone.user.read()).toMatchObject({ dbVersion: 1 });
    await phone.functions.backupUserData("", "test");
    expect(await backups.restorable(uid)).toHaveLength(1);
  });

  test("an archive that was announced and never came pushes out none that did", async () => {
    const { phone } = await openReader();
    const announce = () => phone.functions.setBackupZipDoc("", "test");
    const sent: string[] = [];
    for (let time = 0; time < 6; time++) {
      sent.push(await announce());
      await phone.files.put(`backup/${sent.at(-1)}`, new Blob(["archive"]));
    }
    for (let time = 0; time < 30; time++) await announce();
    const kept = (await phone.files.list("backup")).map(({ name }) => name);
    expect(kept.sort()).toEqual(sent.slice(1).sort());
    const { id } = (await phone.accounts.current())!;
    expect(await clouds[0].backups.list(id, "archive")).toHaveLength(5 + 21);
    await phone.functions.deleteBackupZipDoc(sent[1]!);
    expect(await phone.files.list("backup")).toHaveLength(4);
  });
});

test("of all that a reader begins to send at once, only a little is held in memory", async () => {
  const cloud = await openTestCloud();
  const account = { email: "ann@example.org", password: "correct horse", name: "" };
  const request = { method: "POST", headers: { "Content-Type": "application/json" } };
  const signUp = { ...request, body: JSON.stringify(account) };
  const signedUp = await cloud.device()("/api/auth/sign-up/email", signUp);
  const headers = { Cookie: signedUp.headers.getSetCookie()[0]!.split(";")[0]! };
  const held: string[] = [];
  const leave = new AbortController();
  const paths = ["functions/backup_user_data", "functions/delete_user", "changes", "user", "fail-logs/1"];
  const send = (path: string) => {
    // It never ends.
    const pull = () => new Promise<void>(() => held.push(path));
    const body = new ReadableStream({ pull }, { highWaterMark: 0 });
    const unfinished = { method: "POST", headers, body, duplex: "half", signal: leave.signal };
    void cloud.routes.request(`/api/${path}`, unfinished as RequestInit);
  };
  for (const _ of Array(5)) paths.forEach(send);
  await new Promise((settled) => setTimeout(settled, 200));
  expect(held).toHaveLength(8);
  leave.abort();
  await cloud.close();
});

test("a sign-in that is cut off is no fault to log", async () => {
  const cloud = await openTestCloud();
  const error = vi.spyOn(console, "error").mockImplementation(() => {});
  const leave = new AbortController();
  const pull = (stream: ReadableStreamDefaultController) => {
    leave.abort();
    stream.error(new Error("aborted"));
  };
  const body = new ReadableStream({ pull }, { highWaterMark: 0 });
  const { address: Origin } = cloud.settings;
  const headers = { "Content-Type": "application/json", "Content-Length": "100", Origin };
  const cut = { method: "POST", headers, body, duplex: "half", signal: leave.signal };
  const { status } = await cloud.routes.request("/api/auth/sign-in/email", cut as RequestInit);
  expect([status, error.mock.calls]).toEqual([400, []]);
  error.mockRestore();
  await cloud.close();
});

test("wrong passwords slow down the one who types them, and nobody else", async () => {
  const cloud = await openTestCloud();
  const signIn = async (address: string) => {
    const headers = { "Content-Type": "application/json", "X-Forwarded-For": `made up, ${address}` };
    const body = JSON.stringify({ email: "ann@example.org", password: "wrong one" });
    return (await cloud.device()("/api/auth/sign-in/email", { method: "POST", headers, body })).status;
  };
  const tries = [];
  for (let time = 0; time < 7; time++) tries.push(await signIn("203.0.113.1"));
  expect(tries).toEqual([401, 401, 401, 401, 401, 429, 429]);
  expect(await signIn("203.0.113.2")).toBe(401);
  await cloud.close();
});

/** Hears the words of the live stream. */
async function listen(send: typeof fetch, device: string) {
  const words: string[] = [];
  const answer = await send(`/api/live?device=${device}`);
  const reader = answer.body!.pipeThrough(new TextDecoderStream()).getReader();
  const follow = async () => {
    for (;;) {
      const { done, value = "" } = await reader.read();
      if (done) return;
      for (const [, word] of value.matchAll(/^event: (.*)$/gm)) words.push(word!);
    }
  };
  void follow();
  await expect.poll(() => words).toEqual(["alive"]);
  return { words, stop: () => reader.cancel() };
}
