/*
 * Runs the client on databases in memory and pins down its life cycle: callers share one opening,
 * a closed database opens again, a failed opening is not kept, and a changed table is rebuilt with
 * its rows. The opening function is handed in, which lets the tests count its calls or make it
 * fail.
 */
import { expect, test, vi } from "vitest";
import type { SqlDatabase } from "@/platform/database";
import { memoryDatabases } from "@/platform/testing/memoryDatabase";
import { LocalDbClient } from "./LocalDbClient";
import { fields, StoreTable } from "./StoreTable";

test("whoever asks while the database opens or closes waits, and gets an open one", async () => {
  const databases = memoryDatabases();
  const open = vi.fn(databases.open);
  const client = new LocalDbClient(open, "a.db", [new StoreTable("books", "text")]);
  // The second call comes while the first is still opening, so both must end with the same object.
  const [first, second] = await Promise.all([client.database(), client.database()]);
  expect(first).toBe(second);

  const count = (db: SqlDatabase) => db.query("select count(*) from books");
  // The two closings overlap, and the request after them has to wait and then open anew. The query
  // after both have ended shows that the second one did not close the new database; the first
  // opening and this one make the two expected calls.
  const closing = [client.close(), client.close()];
  expect(await count(await client.database())).toEqual([[0]]);
  await Promise.all(closing);
  expect(await count(await client.database())).toEqual([[0]]);
  expect(open).toHaveBeenCalledTimes(2);
});

test("a failed opening is tried again by the next one who asks", async () => {
  const { open } = memoryDatabases();
  // Rejects the first call and then falls back to the real function.
  const failingOnce = vi.fn(open).mockRejectedValueOnce(new Error("no room"));
  const client = new LocalDbClient(failingOnce, "a.db", []);
  await expect(client.database()).rejects.toThrow("no room");
  expect(await (await client.database()).query("select 1")).toEqual([[1]]);
});

test("a table of another version is made anew from its records, even those that nobody can read", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const { open } = memoryDatabases();
  const before = new LocalDbClient(open, "a.db", [new StoreTable("books", "text")]);
  // The added sort makes this definition differ from the one under which the rows are written.
  const table = new StoreTable("books", "text", {
    sorts: { ...fields("created_at"), first_word: (book) => book.title?.split(" ")[0] },
  });
  // The 1203 titled rows have a first word such as "T5". The three added next have none to offer:
  // one is not JSON, one has no title, and in the last the title is a number, on which `split`
  // throws.
  const rows = Array.from({ length: 1203 }, (_, index) => [`k${index}`, `{"title":"T${index} of"}`]);
  rows.push(["broken", "{"], ["dated", '{"created_at":{"seconds":1}}'], ["odd", '{"title":7}']);
  await (await before.database()).writeMany("insert into books (key, value) values (?, ?)", rows);
  await before.close();

  const db = await new LocalDbClient(open, "a.db", [table]).database();
  const order = table.orderColumns("first_word").join(", ");
  expect(await db.query(`select key from books order by ${order} limit 3`)).toEqual([
    ["broken"],
    ["dated"],
    ["odd"],
  ]);
  // The pattern leaves out the 1203 titled rows, so this compares the three odd ones with their
  // original text; 1203 + 3 = 1206 shows that no row was lost.
  expect(await db.query("select key, value from books where value not like '%of%'")).toEqual(rows.slice(-3));
  expect(await db.query("select count(*) from books")).toEqual([[1206]]);
});
