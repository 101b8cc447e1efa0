/*
 * Runs `PagedListLoader` against a small store in memory whose answers can be held back or made to
 * fail. The tests change `rows` directly, tell the list by `restart` or `refresh`, and then
 * compare the keys shown. Pages are small, 10 first and 20 at most, so that a few dozen rows need
 * several loads.
 */
import { expect, test, vi } from "vitest";
import { type ListPage, PagedListLoader } from "./PagedListLoader";

interface Row {
  key: number;
  text: string;
}

/** A store of numbered rows that answers when it is told to. */
function store(length: number) {
  const rows = Array.from({ length }, (_, key): Row => ({ key, text: "" }));
  const waiting: (() => void)[] = [];
  let isSlow = false;
  let isBroken = false;

  async function load({ after, limit, keys }: ListPage<Row>): Promise<Row[]> {
    if (isBroken) throw new Error("The disk can't be read");
    const found = keys
      ? rows.filter(({ key }) => keys.includes(key))
      : rows.slice(after ? rows.findIndex(({ key }) => key === after.key) + 1 : 0).slice(0, limit);
    // Copied before the wait, so a slow answer holds the rows as they were when asked for, even if
    // a test changes them meanwhile.
    const read = found.map((row) => ({ ...row }));
    if (isSlow) await new Promise<void>((answer) => waiting.push(answer));
    return read;
  }
  const list = new PagedListLoader<Row>({ load, count: async () => rows.length, first: 10, most: 20 });
  return {
    rows,
    list,
    slow: (is: boolean) => {
      isSlow = is;
      // What was asked for last is often there first.
      if (!is) for (const answer of waiting.splice(0).reverse()) answer();
    },
    breaks: (is: boolean) => {
      isBroken = is;
    },
    keys: () => list.state.entries.map(({ key }) => key),
  };
}

const upTo = (end: number) => Array.from({ length: end }, (_, key) => key);

test("pages follow one another, ever larger ones, until the list ends", async () => {
  const { list, keys } = store(55);
  await list.restart();
  const sizes = [];
  while (list.state.status === "ready") {
    sizes.push(keys().length);
    // The second call finds the status at "loading" and returns at once, so each round adds one
    // page: 10, then 20 more, 20 more, and a last one of 5 that is shorter than its limit and ends
    // the list.
    await Promise.all([list.loadMore(), list.loadMore()]);
  }
  expect([...sizes, ...keys()]).toEqual([10, 30, 50, ...upTo(55)]);
  expect([list.state.status, list.state.count]).toEqual(["loaded", 55]);
});

test("what an older load brings does not get into a list that has begun anew", async () => {
  const { rows, list, slow, keys } = store(30);
  await list.restart();
  slow(true);
  void list.loadMore();
  rows.reverse();
  void list.restart();
  slow(false);
  // The restart is answered first, then the older page; that one finds `run` has moved on and is
  // dropped.
  await vi.waitFor(() => expect(keys()).toEqual(upTo(30).reverse().slice(0, 10)));
  await list.loadMore();
  expect(keys()).toEqual(upTo(30).reverse());
});

test("a change is followed in place, also one that comes while older rows are being read", async () => {
  const { rows, list, slow, keys } = store(40);
  await list.restart();
  await list.loadMore();
  expect(keys()).toHaveLength(30);
  slow(true);
  void list.loadMore();
  rows[35]!.text = "new";
  rows[3]!.text = "new";
  rows.splice(4, 1);
  // A load is running, so the keys are only collected. Row 35 is in that load with its old text,
  // and asking again afterwards brings the new one.
  for (const key of [3, 4, 35]) list.refresh(key);
  slow(false);
  await vi.waitFor(() => expect(list.state.entries.filter(({ text }) => text).length).toBe(2));
  expect(keys()).toEqual(upTo(40).filter((key) => key !== 4));

  // A new one has a place that only the store knows.
  rows.splice(20, 0, { key: 99, text: "" });
  list.refresh(99);
  await vi.waitFor(() => expect(keys()[20]).toBe(99));
  // The store has 40 rows again, but the reload asks for as many as were shown, 39, so the last
  // row drops out until more is loaded. The turn stays 1, as the reader keeps his place.
  expect([keys().length, list.state.turn]).toEqual([39, 1]);
});

test("after a failure the list can be loaded again, and never shows what was asked for before", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  const { list, breaks, keys } = store(25);
  await list.restart();
  breaks(true);
  await list.loadMore();
  expect([list.state.status, keys().length]).toEqual(["failed", 10]);
  breaks(false);
  await list.reload();
  await list.loadMore();
  expect(keys()).toEqual(upTo(25));

  breaks(true);
  await list.restart();
  expect([list.state.status, ...keys()]).toEqual(["failed"]);
  breaks(false);
  // The failed restart left no entries, so the reload falls back on the size of the first page,
  // 10.
  await list.reload();
  expect(keys()).toEqual(upTo(10));
});
