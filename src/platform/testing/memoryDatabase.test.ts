import { expect, test } from "vitest";
import { memoryDatabases } from "./memoryDatabase";

async function shelf(files = memoryDatabases()) {
  const db = await files.open("verolind_data/new_verolind.db");
  await db.write([{ sql: "create table if not exists books (key integer primary key, value text)" }]);
  return { files, db };
}

test("a write is kept whole or not at all, and tells what it did", async () => {
  const { db } = await shelf();
  const insert = "insert into books (value) values (?)";
  const [first, found, changed] = await db.write([
    { sql: insert, params: ["Emma"] },
    { sql: "select value from books" },
    { sql: "update books set value = ? returning key, value", params: ["Persuasion"] },
  ]);
  expect([first!.lastId, first!.changes, found!.changes, found!.rows]).toEqual([1, 1, 0, [["Emma"]]]);
  expect(changed).toMatchObject({ changes: 1, rows: [[1, "Persuasion"]] });

  await expect(
    db.write([{ sql: insert, params: ["lost"] }, { sql: "insert into nowhere values (1)" }]),
  ).rejects.toThrow();
  await expect(
    db.writeMany("insert into books values (?, ?)", [
      [2, "lost"],
      [1, "taken"],
    ]),
  ).rejects.toThrow(/UNIQUE/);
  expect(await db.query("select value from books")).toEqual([["Persuasion"]]);
});

test("values come back as they went in", async () => {
  const { db } = await shelf();
  const values = ["", "백년의 고독 \0 📚", 1_790_000_000_000, 0.5, null, new Uint8Array([0, 255])];
  expect(await db.query("select ?, ?, ?, ?, ?, ?", values)).toEqual([values]);
  const texts = [20_000, 20_001].map((length) => "한".repeat(length));
  expect(await db.query("select ?, ?", texts)).toEqual([texts]);
  const missing = undefined as unknown as null;
  await db.writeMany("insert into books values (?, ?)", [
    [1, "Emma"],
    [2, missing],
  ]);
  expect(await db.query("select value from books order by key")).toEqual([["Emma"], [null]]);
});

test("what the engine would pass over in silence is refused", async () => {
  const { db } = await shelf();
  await expect(db.query("delete from books; drop table books")).rejects.toThrow("one statement");
  await expect(db.query("select ?, ?", [1])).rejects.toThrow("2 values");
});

test("there is one handle for a file, closing ends the writes under way, and opening again finds them", async () => {
  const { files, db } = await shelf();
  expect(await files.open("verolind_data/new_verolind.db")).toBe(db);
  const write = db.write([{ sql: "insert into books values (7, 'Emma')" }]);
  await Promise.all([write, db.close(), db.close()]);
  await expect(db.query("select 1")).rejects.toThrow("closed");

  const { db: again } = await shelf(files);
  expect(await again.query("select * from books")).toEqual([[7, "Emma"]]);
});

test("a database is copied, replaced while it is open, and left alone by bytes that are no database", async () => {
  const { files, db } = await shelf();
  await db.write([{ sql: "insert into books values (1, 'Emma')" }]);
  const copy = await files.read("verolind_data/new_verolind.db");
  await db.write([{ sql: "drop table books" }]);

  for (const broken of [new Uint8Array(), new Uint8Array(20_000), copy.slice(0, 9000)]) {
    await expect(files.put("other.db", new Blob([broken]))).rejects.toThrow();
  }
  expect(await files.list()).toEqual(["verolind_data/new_verolind.db"]);
  await files.put("other.db", new Blob([copy]));
  await expect(db.query("select * from books")).rejects.toThrow("no such table");
  await files.copy("other.db", "verolind_data/new_verolind.db");
  expect(await db.query("select * from books")).toEqual([[1, "Emma"]]);

  await files.remove("other.db");
  expect(await files.list()).toEqual(["verolind_data/new_verolind.db"]);
  await expect(files.read("other.db")).rejects.toThrow("no database");
});

test("a second database can be read beside the first, and is let go when that fails", async () => {
  const { files, db } = await shelf();
  const other = await files.open("other.db");
  await other.write([{ sql: "create table books as select 1 as key, 'Emma' as value" }]);
  const take = () => db.write([{ sql: "insert into main.books select * from other.books" }]);
  await files.whileAttached("verolind_data/new_verolind.db", "other.db", take);
  await expect(files.whileAttached("verolind_data/new_verolind.db", "other.db", take)).rejects.toThrow(
    "UNIQUE",
  );
  await expect(db.query("select * from other.books")).rejects.toThrow("no such table");
  expect(await db.query("select * from books")).toEqual([[1, "Emma"]]);
});
