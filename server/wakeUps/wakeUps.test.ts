import { afterEach, describe, expect, test, vi } from "vitest";
import { type OpenClouds, ways } from "../testing/ways.ts";
import { WakeUps } from "./WakeUps.ts";

const ADDRESS = "https://updates.push.services.mozilla.com/wpush/v2/abc";
const MINUTE = 60_000;

describe.each(ways)("$name", ({ open: openClouds, isPossible }) => {
  if (!isPossible) return test.skip("PostgreSQL is missing");

  let clouds: OpenClouds;
  afterEach(async () => {
    vi.useRealTimers();
    vi.restoreAllMocks();
    await clouds.close();
  });

  /** A push service that gives these answers, one after the other, and 201 from then on. */
  async function open(...answers: number[]) {
    vi.spyOn(console, "error").mockImplementation(() => {});
    const asked: { address: string; headers: Headers; at: number }[] = [];
    const ask: typeof fetch = async (address, init) => {
      asked.push({ address: String(address), headers: new Headers(init?.headers), at: Date.now() });
      const status = answers.shift() ?? 201;
      if (status === 0) throw new TypeError("fetch failed");
      return new Response(null, { status });
    };
    clouds = await openClouds({}, ask);
    const device = clouds.clouds[0].device();
    const plan = async (endpoint: unknown, waits: unknown, headers = {}) => {
      const body = JSON.stringify({ endpoint, waits });
      return (await device("/api/wake-ups", { method: "PUT", body, headers })).status;
    };
    const rows = () => clouds.clouds[0].db.selectFrom("wake_up").selectAll().execute();
    return { asked, plan, rows };
  }

  test("an app is woken shortly after its time, once, and at the times that it named last", async () => {
    const { asked, plan, rows } = await open();
    expect(await plan(ADDRESS, [100_000])).toBe(200);
    expect(await plan(ADDRESS, [200_000, [0, 7_200_000], -5])).toBe(200);
    expect(asked).toEqual([]);
    await vi.waitFor(() => expect(asked).toHaveLength(1), 10_000);
    expect(asked[0]!.address).toBe(ADDRESS);
    expect(asked[0]!.headers.get("Authorization")).toMatch(/^vapid t=.+, ?k=.+/);
    expect(asked[0]!.headers.get("TTL")).toBe("7200");
    // The next one is still to come.
    const waiting = async () => (await rows()).map((row) => JSON.parse(row.plan!).length);
    await expect.poll(waiting).toEqual([1]);

    expect(await plan(ADDRESS, [])).toBe(200);
    await new Promise((done) => setTimeout(done, 2500));
    expect(asked).toHaveLength(1);
  });

  test("a book that was lent for years keeps no other reminder back", async () => {
    const { plan, rows } = await open();
    const days = (count: number) => count * 24 * 60 * MINUTE;
    expect(await plan(ADDRESS, [MINUTE, days(90), days(900)])).toBe(200);
    expect(JSON.parse((await rows())[0]!.plan!)).toHaveLength(2);
  });

  test("an app that can't be woken now is woken later, while that still helps", async () => {
    const { asked, plan, rows } = await open(503, 0, 429, 201, 500);
    // Not all apps of one second come back in the same one.
    vi.spyOn(Math, "random").mockReturnValue(0.5);
    /** As if the pause were over. */
    const goOn = async () => {
      await clouds.clouds[0].db.updateTable("wake_up").set({ time: Date.now() }).execute();
      await plan(`${ADDRESS}/other`, []);
    };
    await plan(ADDRESS, [0]);
    for (const times of [1, 2, 3]) {
      await vi.waitFor(() => expect(asked).toHaveLength(times), 10_000);
      const pause = async () => (await rows())[0]!.time - asked.at(-1)!.at;
      await expect.poll(pause).toBeGreaterThan(1.5 * MINUTE - 1000);
      await goOn();
    }
    await expect.poll(rows).toEqual([]);
    expect(asked).toHaveLength(4);

    await plan(ADDRESS, [[0, 500]]);
    await vi.waitFor(() => expect(asked).toHaveLength(5), 10_000);
    await new Promise((done) => setTimeout(done, 600));
    await goOn();
    await expect.poll(rows).toEqual([]);
    expect(asked).toHaveLength(5);
  });

  test("a database that takes nothing more is tried again after a pause", async () => {
    await open();
    let tries = 0;
    const db = clouds.clouds[0].db.withPlugin({
      transformQuery({ node }) {
        if (node.kind !== "UpdateQueryNode") return node;
        tries++;
        throw new Error("disk full");
      },
      transformResult: async ({ result }) => result,
    });
    // Planned by itself, it could be looked for twice: by that, and by the look at the start.
    await db.insertInto("wake_up").values({ endpoint: ADDRESS, time: Date.now(), plan: null }).execute();
    const wakeUps = new WakeUps(db, { publicKey: "", privateKey: "" }, "");
    await new Promise((done) => setTimeout(done, 500));
    wakeUps.close();
    expect(tries).toBe(1);
  });

  test("nobody fills the table: each app has one row, there are so many rows, and none for other pages", async () => {
    const { plan, rows } = await open();
    const [{ db }] = clouds.clouds;
    const few = new WakeUps(db, { publicKey: "", privateKey: "" }, "", fetch, 2);
    const soon = Date.now() + MINUTE;
    for (const [app, time] of [5, 9, 1, 3].entries()) await few.plan(`app ${app}`, [[soon + time, soon * 2]]);
    few.close();
    expect((await rows()).map(({ endpoint }) => endpoint).sort()).toEqual(["app 2", "app 3"]);

    expect(await plan(ADDRESS, [MINUTE], { "Sec-Fetch-Site": "cross-site" })).toBe(403);
    const answers = [];
    for (let time = 0; time < 70; time++)
      answers.push(await plan(`${ADDRESS}/${time % 2}`, Array(60).fill(MINUTE)));
    expect(answers.filter((status) => status === 429).length).toBeGreaterThan(5);
    expect(await rows()).toHaveLength(4);
  });

  test("only the browsers' own push services are asked, and not without end", async () => {
    const { plan } = await open();
    const refused: [unknown, unknown][] = [
      ["http://updates.push.services.mozilla.com/x", [1]],
      ["https://localhost/x", [1]],
      ["https://fcm.googleapis.com.example.org/x", [1]],
      ["https://fcm.googleapis.com:8443/x", [1]],
      ["https://user@example.org/fcm.googleapis.com", [1]],
      [ADDRESS, [Number.MAX_SAFE_INTEGER]],
      [ADDRESS, [[1, Number.MAX_SAFE_INTEGER]]],
      [ADDRESS, Array(61).fill(1)],
      [ADDRESS, ["1"]],
      [null, []],
    ];
    for (const [endpoint, waits] of refused)
      expect([endpoint, await plan(endpoint, waits)]).toEqual([endpoint, 400]);
  });
});
