import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import Database from "libsql";
import { afterEach, expect, test, vi } from "vitest";
import { openDatabase } from "./openDatabase.ts";
import { prepareTables } from "./prepareTables.ts";

afterEach(() => void vi.useRealTimers());

test("after another program has locked the database for long, what is confirmed is stored", async () => {
  const data = mkdtempSync(join(tmpdir(), "verolind-database-"));
  const opened = openDatabase({ data });
  const { db } = opened;
  await prepareTables(opened, async () => {});
  const store = (uid: string) => db.insertInto("cloud_user").values({ uid }).returning("uid").execute();
  const other = new Database(join(data, "cloud.db"));
  const stored = () => other.prepare("select uid from cloud_user order by uid").all();

  vi.useFakeTimers({ toFake: ["Date"] });
  const longWait = setInterval(() => vi.advanceTimersByTime(60_000), 50);
  other.exec("begin immediate");
  await expect(store("ann")).rejects.toThrow("locked");
  const together = db.transaction().execute((all) => all.deleteFrom("cloud_user").execute());
  await expect(together).rejects.toThrow("locked");
  clearInterval(longWait);
  const waiting = store("ben");
  other.exec("rollback");
  await waiting;
  await store("eve");
  expect(stored()).toEqual([{ uid: "ben" }, { uid: "eve" }]);

  other.close();
  await db.destroy();
  rmSync(data, { recursive: true });
});
