import { createHash } from "node:crypto";
import { expect, test, vi } from "vitest";
import { sampleShelf } from "../../test/sample/sampleShelf";
import { bookTable } from "./books/bookTable";
import { noteTable } from "./notes/noteTable";

vi.hoisted(() => {
  // The days of a book are those of the reader's own clock.
  process.env.TZ = "UTC";
});

/**
 * What lists filter, sort and search by is computed when a record is saved, so a mended rule reaches no book that is stored
 * already, unless its table is made anew. Where a sum below no longer fits: **raise `version` in the table**, and note its
 * new sum here. (Only where the sample itself has changed, the version stays.)
 */
const SUMS: Record<string, Record<number, string>> = {
  books: { 1: "9b65eb2516142b1c" },
  notes: { 1: "89f6d49e26c31c84" },
};

test("stored columns that are computed in another way are made anew on every device", () => {
  const sample = sampleShelf({ books: 300, notes: 300, now: new Date(2026, 4, 20, 12), seed: 7 });
  for (const table of [bookTable, noteTable]) {
    const records = sample[table.name as keyof typeof sample];
    const columns = records.map(({ key, value }) => table.putParams(key, value.toJson()).slice(0, -1));
    const sum = createHash("sha256").update(JSON.stringify(columns)).digest("hex").slice(0, 16);
    expect.soft(sum, `${table.name}, version ${table.version}`).toBe(SUMS[table.name]![table.version]);
  }
});
