import { mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { sql } from "kysely";
import Database from "libsql";
import { afterAll, afterEach, expect, test, vi } from "vitest";
import { readSettings } from "../settings.ts";
import { findPostgres, startPostgres } from "../testing/startPostgres.ts";
import { openDatabase } from "./openDatabase.ts";
import { prepareTables } from "./prepareTables.ts";

const data = mkdtempSync(join(tmpdir(), "verolind-database-"));
const settings = readSettings({ DATA: data });
afterEach(() => void vi.useRealTimers());
afterAll(() => rmSync(data, { recursive: true }));

test("after another program has locked the database for long, what is confirmed is stored", async () => {
  const opened = openDatabase(settings);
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
});

test("a damaged database is named in a sentence, at the start and later", async () => {
  const path = join(data, "cloud.db");
  const sentence = `${path}: It is damaged. Put a copy back`;
  const opened = openDatabase(settings);
  await prepareTables(opened, async () => {});
  const rows = Array.from({ length: 500 }, (_, uid) => ({ uid: `${uid}`, doc: "x".repeat(500) }));
  await opened.db.insertInto("cloud_user").values(rows).execute();
  await sql`pragma wal_checkpoint(truncate)`.execute(opened.db);
  await opened.db.destroy();
  const whole = readFileSync(path);

  writeFileSync(path, whole.fill(7, whole.length / 4, whole.length));
  const { db } = openDatabase(settings);
  await expect(db.selectFrom("cloud_user").selectAll().execute()).rejects.toThrow(sentence);
  await db.destroy();
  writeFileSync(path, "no database at all".repeat(1000));
  expect(() => openDatabase(settings)).toThrow(sentence);
});

test.skipIf(!findPostgres())(
  "when PostgreSQL ends a connection, its transaction fails and nothing else; when it ends all, one line says so",
  async () => {
    const postgres = startPostgres();
    const { db } = openDatabase(readSettings({ DATA: data, DATABASE_URL: postgres.url }));
    const broken = db.transaction().execute(async (transaction) => {
      const { rows } = await sql<{ pid: number }>`select pg_backend_pid() as pid`.execute(transaction);
      await sql`select pg_terminate_backend(${rows[0]!.pid})`.execute(db);
      await new Promise((heard) => setTimeout(heard, 200));
      await sql`select 1`.execute(transaction);
    });
    await expect(broken).rejects.toThrow("connection error");
    const ask = () => sql`select 1 as one`.execute(db);
    const answers = await Promise.all([ask(), ask(), ask()]);
    expect(answers.map(({ rows }) => rows)).toEqual(Array(3).fill([{ one: 1 }]));

    const error = vi.spyOn(console, "error").mockImplementation(() => {});
    postgres.stop();
    await new Promise((heard) => setTimeout(heard, 200));
    await expect(ask()).rejects.toThrow("no-database");
    expect(error).toHaveBeenCalledTimes(1);
    error.mockRestore();
    await db.destroy();
  },
);

test("while PostgreSQL is away each request fails, and the log says so once", async () => {
  const error = vi.spyOn(console, "error").mockImplementation(() => {});
  const { db } = openDatabase(readSettings({ DATA: data, DATABASE_URL: "postgres://ann@127.0.0.1:1/books" }));
  for (const _ of [1, 2, 3]) await expect(sql`select 1`.execute(db)).rejects.toThrow("no-database");
  expect(error.mock.calls).toEqual([["The database can't be reached: connect ECONNREFUSED 127.0.0.1:1"]]);
  error.mockRestore();
  await db.destroy();
});
