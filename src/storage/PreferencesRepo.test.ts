/*
 * Checks that a preference is given back under the type it was stored with, and that the log names
 * the lock code's key without its value.
 */
import { expect, test } from "vitest";
import { recentLogLines } from "@/platform/log";
import { memoryStorage } from "./testing/memoryStorage";

test("values are read by their type, and the lock code never comes into the log", async () => {
  const { preferences } = await memoryStorage();
  await preferences.setString("lock_numbers", "4711");
  await preferences.setInt("count", 3);
  await preferences.setBool("is_on", false);

  expect(await preferences.getString("lock_numbers")).toBe("4711");
  expect(await preferences.getInt("count")).toBe(3);
  expect(await preferences.getBool("is_on")).toBe(false);
  // A number asked for as text gives null and is not converted to "3".
  expect(await preferences.getString("count")).toBeNull();
  expect(await preferences.getInt("missing")).toBeNull();
  await preferences.remove("count");
  expect([...(await preferences.keys())].sort()).toEqual(["is_on", "lock_numbers"]);

  // Taken after both the write and the read of the code, so it covers the lines of either.
  const log = recentLogLines().join("\n");
  expect(log).toContain("setInt(count: 3)");
  expect(log).toContain("getString(lock_numbers) => true");
  expect(log).not.toContain("4711");
});
