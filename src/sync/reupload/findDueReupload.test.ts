import { afterEach, expect, test, vi } from "vitest";
import { ChangeCloud } from "@/cloud/ChangeCloud";
import { SyncStateModel } from "@/model/sync/SyncStateModel";
import { UserModel } from "@/model/sync/UserModel";
import { ConnectivityService } from "@/platform/ConnectivityService";
import { locate, register, resetLocator } from "@/platform/locator";
import { memoryServices } from "@/storage/memoryServices";
import { SyncStateRepo } from "@/storage/single/SyncStateRepo";
import { DeviceIdStore } from "@/storage/sync/DeviceIdStore";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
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
  await locate(SyncStateRepo).save(new SyncStateModel(5));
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
  if (due) expect(due).toMatchObject({ old_db_version: user.dbVersion, last_applied_delta_uploaded_at: 5 });
});

test("what was begun is offered again, with later changes only until the database was sent", async () => {
  const { user, users } = await openDevice({});
  const due = (await findDueReupload())!;
  await locate(SyncStateRepo).save(new SyncStateModel(8));
  const later = await findDueReupload();
  expect(later).toEqual({ ...due, last_applied_delta_uploaded_at: 8 });
  await locate(InitialSyncResultRepo).reupload.save({ ...later!, db_uploaded: true });
  await locate(SyncStateRepo).save(new SyncStateModel(9));
  expect(await findDueReupload()).toMatchObject({ last_applied_delta_uploaded_at: 8, db_uploaded: true });

  // Another device has sent its data meanwhile: what was begun must never take their place.
  user.dbVersion = Date.now();
  user.uploader = "another";
  await users.save(user);
  expect(await findDueReupload()).toBeNull();
  expect(await locate(InitialSyncResultRepo).reupload.load()).toBeNull();
});
