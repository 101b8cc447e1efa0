import { afterEach, expect, test, vi } from "vitest";
import { ChangeCloud } from "@/cloud/ChangeCloud";
import { DeltaModel } from "@/model/sync/DeltaModel";
import { UserModel } from "@/model/sync/UserModel";
import { ConnectivityService } from "@/platform/ConnectivityService";
import { locate, register, resetLocator } from "@/platform/locator";
import { DeltaRepo } from "@/storage/sync/DeltaRepo";
import { DeviceIdStore } from "@/storage/sync/DeviceIdStore";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { memoryServices } from "@/storage/testing/memoryServices";
import { findDueReupload } from "./findDueReupload";

const DAY_MS = 24 * 60 * 60 * 1000;

afterEach(async () => {
  vi.restoreAllMocks();
  await resetLocator();
});

async function openDevice({ days = 30, changes = 100, isUploader = true, isForced = false }) {
  vi.spyOn(console, "debug").mockImplementation(() => {});
  const { user: users } = await memoryServices();
  register(ConnectivityService, () => ({ isConnected: () => true }) as ConnectivityService);
  register(ChangeCloud, () => ({ count: async () => changes }) as ChangeCloud);
  const user = UserModel.create("ann@example.org", [], { uid: "ann" });
  user.dbVersion = Date.now() - days * DAY_MS - 1000;
  user.forceReuploadDb = isForced;
  user.uploader = isUploader ? await locate(DeviceIdStore).get() : "another";
  await users.save(user);
  return { user, users };
}

test.each([
  { isDue: true },
  { days: 29, changes: 500, isDue: false },
  { changes: 99, isDue: false },
  { days: 0, changes: 0, isForced: true, isDue: true },
  { isUploader: false, isForced: true, isDue: false },
])("a new database is due: $isDue with $days days, $changes changes", async ({ isDue, ...device }) => {
  const { user } = await openDevice(device);
  const due = await findDueReupload();
  expect(due !== null).toBe(isDue);
  if (due) expect(due).toMatchObject({ old_db_version: user.dbVersion });
});

test("it waits for a newer app where there are changes that this one can't read", async () => {
  await openDevice({});
  const newer = DeltaModel.update({ added: { mood: 3 } }, 99);
  await locate(DeltaRepo).putPending(Object.assign(newer, { type: "book", modelKey: "1", did: "other" }));
  expect(await findDueReupload()).toBeNull();
});

test("what was begun is offered again, soon or once there may be room, until another device has sent its data", async () => {
  const { user, users } = await openDevice({});
  const due = (await findDueReupload())!;
  expect(await findDueReupload()).toEqual(due);
  const { reupload } = locate(InitialSyncResultRepo);
  await reupload.save({ ...due, refused_at: Date.now() });
  expect(await findDueReupload()).toBeNull();
  await reupload.save({ ...due, refused_at: Date.now() - 7 * DAY_MS });
  expect(await findDueReupload()).toMatchObject({ new_db_version: due.new_db_version });

  // What was begun must never take their place.
  user.dbVersion = Date.now() + 1;
  user.uploader = "another";
  await users.save(user);
  expect(await findDueReupload()).toBeNull();
  expect(await locate(InitialSyncResultRepo).reupload.load()).toBeNull();
});
