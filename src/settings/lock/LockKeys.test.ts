import { expect, test } from "vitest";
import { memoryStorage } from "@/storage/testing/memoryStorage";
import { LockKeys } from "./LockKeys";

test("the code opens, no other does, and its digits are not stored", async () => {
  const { preferences } = await memoryStorage();
  const keys = new LockKeys(preferences);
  expect(await keys.hasCode()).toBe(false);

  await keys.setCode("0420");
  expect(await keys.hasCode()).toBe(true);
  expect(await keys.isCode("0420")).toBe(true);
  expect(await keys.isCode("4200")).toBe(false);
  expect(await preferences.getString("lock_numbers")).not.toBe("0420");

  await keys.remove();
  expect(await keys.hasCode()).toBe(false);
});

test("a code that an earlier version stored as digits opens, and is stored anew", async () => {
  const { preferences } = await memoryStorage();
  const keys = new LockKeys(preferences);
  await preferences.setString("lock_numbers", "1234");
  expect(await keys.isCode("1235")).toBe(false);
  expect(await preferences.getString("lock_numbers")).toBe("1234");
  expect(await keys.isCode("1234")).toBe(true);
  expect(await preferences.getString("lock_numbers")).toMatch(/^\d+:.+:.+/);
  expect(await keys.isCode("1234")).toBe(true);
});
