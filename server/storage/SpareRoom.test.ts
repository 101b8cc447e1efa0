import { existsSync, mkdtempSync, readdirSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, afterEach, expect, test, vi } from "vitest";
import { openTestCloud } from "../testing/openTestCloud.ts";
import { SpareRoom } from "./SpareRoom.ts";

const MB = 1024 * 1024;
const folder = mkdtempSync(join(tmpdir(), "verolind-spare-"));
afterAll(() => rmSync(folder, { recursive: true }));
afterEach(() => vi.restoreAllMocks());

test("on a full disk small things get the spare room, and large ones wait until there is enough for all", () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  /** With the spare room. */
  let free = 500 * MB;
  const isSpareKept = () => readdirSync(folder).length === 1;
  const open = () => new SpareRoom(folder, () => free - (isSpareKept() ? 32 * MB : 0));
  let room = open();
  const look = () => ({
    deletion: room.hasRoomFor(0, true),
    entry: room.hasRoomFor(1000),
    picture: room.hasRoomFor(5 * MB),
    archive: room.hasRoomFor(495 * MB),
    isSpareKept: isSpareKept(),
  });
  // Not even an archive may take the last of it.
  expect(look()).toEqual({ deletion: true, entry: true, picture: true, archive: false, isSpareKept: true });
  const onlySmall = { deletion: true, entry: true, picture: false, archive: false, isSpareKept: false };
  free = 37 * MB;
  expect(look()).toEqual(onlySmall);
  room = open();
  expect(look()).toEqual(onlySmall);
  // Entries have taken most of it.
  free = 5 * MB;
  expect(look()).toEqual({ ...onlySmall, entry: false });
  free = 1000 * MB;
  const withRoom = { deletion: true, entry: true, picture: true, archive: true, isSpareKept: true };
  expect(look()).toEqual(withRoom);

  // A quota is full, of which the disk says nothing.
  room.giveUp();
  expect(look()).toEqual(onlySmall);
  vi.spyOn(Date, "now").mockReturnValue(Date.now() + 60_000);
  expect(look()).toEqual(withRoom);
});

test("a server on a full disk refuses what is large, and gives the spare room up where it finds none", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const cloud = await openTestCloud();
  const send = cloud.device();
  const account = { email: "ann@example.org", password: "correct horse", name: "" };
  const headers = { "Content-Type": "application/json" };
  await send("/api/auth/sign-up/email", { method: "POST", headers, body: JSON.stringify(account) });
  const store = async (size: number) =>
    (await send("/api/files/db/1", { method: "PUT", body: "x".repeat(size) })).status;
  const hasRoom = vi.spyOn(SpareRoom.prototype, "hasRoomFor").mockImplementation((bytes) => bytes < 100);
  expect([await store(99), await store(100)]).toEqual([200, 507]);
  hasRoom.mockImplementation((_, isUrgent) => isUrgent!);
  const signIn = { method: "POST", headers, body: JSON.stringify(account) };
  const isSignedIn = (await send("/api/auth/sign-in/email", signIn)).ok;
  const isDeleted = (await send("/api/files/db/1", { method: "DELETE" })).ok;
  expect([await store(1), isSignedIn, isDeleted]).toEqual([507, true, true]);

  // Entries that came while there was room, and would be written once there is none.
  hasRoom.mockReturnValue(true);
  const take = cloud.changes.take.bind(cloud.changes);
  vi.spyOn(cloud.changes, "take").mockImplementation((...entries) => {
    hasRoom.mockReturnValue(false);
    return take(...entries);
  });
  const write = async (created_at: number) => {
    const body = JSON.stringify({ changes: [{ did: "phone", created_at }] });
    return (await send("/api/changes", { method: "POST", body })).status;
  };
  expect((await Promise.all([1, 2, 3].map(write))).sort()).toEqual([200, 507, 507]);

  hasRoom.mockReturnValue(true);
  vi.spyOn(cloud.files, "put").mockRejectedValue(Object.assign(new Error("full"), { code: "ENOSPC" }));
  const isSpareKept = () => existsSync(join(cloud.settings.data, "spare-room"));
  expect([isSpareKept(), await store(1), isSpareKept()]).toEqual([true, 507, false]);
  await cloud.close();
});
