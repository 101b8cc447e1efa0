import { expect, test, vi } from "vitest";
import { openTestCloud } from "../testing/openTestCloud.ts";
import { AccountRoom } from "./AccountRoom.ts";

test("empty files fill an account, too, and however many are refused at once, they are counted once for all", async () => {
  const cloud = await openTestCloud();
  await cloud.db.insertInto("cloud_user").values({ uid: "ann" }).execute();
  const stored: { name: string; size: number }[] = [];
  const counts = vi.spyOn(cloud.files, "listAll").mockImplementation(async () => [...stored]);
  const room = new AccountRoom(cloud.db, cloud.files, { account: 40_000 });
  const { signal } = new AbortController();
  const store = (_: unknown, name: number) => {
    const file = { path: `${name}`, size: 0 };
    return room.storeFile("ann", file, signal, async () => void stored.push({ name: file.path, size: 0 }));
  };
  const storeMany = async (length: number) => {
    counts.mockClear();
    const results = await Promise.allSettled(Array.from({ length }, store));
    return results.filter(({ status }) => status === "fulfilled").length;
  };
  expect([await storeMany(1), await storeMany(8)]).toEqual([1, 8]);
  expect(await storeMany(100)).toBe(0);
  expect(counts).toHaveBeenCalledTimes(1);

  stored.length = 0;
  expect([await storeMany(1), counts.mock.calls.length]).toEqual([1, 1]);
  await cloud.close();
});
