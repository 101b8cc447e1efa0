import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { MergeDatabaseUseCase } from "@/storage/copies/MergeDatabaseUseCase";
import { ImportBookSaver } from "@/transfer/import/ImportBookSaver";
import { TestDevice } from "./testing/TestDevice";
import { TestWorld } from "./testing/TestWorld";

/** `RUNS=2000 npx vitest run src/sync/devices.test.ts` takes its time, and finds what a few dozen don't. */
const RUNS = Number(process.env.RUNS ?? 30);
const FIRST = Number(process.env.FIRST ?? 0);
const STEPS = 60;
const HOUR = 3_600_000;

beforeEach(() => {
  vi.spyOn(console, "error").mockImplementation(() => {});
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** The rare, large steps, each of which once lost books. */
async function takeLargeStep(device: TestDevice, copies: Blob[], saved: (() => void)[]): Promise<void> {
  const { random, cloud } = device.world;
  const steps = {
    importList: () =>
      device.use(() => {
        const titles = ["Emma", "Dune", "Walden", "Ulysses"].filter(() => random.chance(0.6));
        return new ImportBookSaver("overwrite").save(titles.map((title) => ({ title, fields: {} })));
      }),
    mergeBackup: async () => {
      const copy = random.pick(copies);
      const choices = { overwriteRecords: random.chance(0.5), overwriteSettings: false };
      if (copy) await device.use(() => new MergeDatabaseUseCase().call(copy, choices));
    },
    copyLibrary: async () => void copies.push(await device.copyDatabase()),
    tidyUp: () => device.tidyUp(),
    saveServer: async () => void saved.push(cloud.save()),
    putServerBack: async () => random.pick(saved)?.(),
  };
  const [name, step] = random.pick(Object.entries(steps))!;
  if (process.env.TRACE) appendFileSync("/tmp/trace.txt", `   ${device.name} ${name}\n`);
  await step();
}

import { appendFileSync } from "node:fs";

async function trace(what: string, devices: TestDevice[], device: TestDevice) {
  const key = process.env.TRACE!;
  const states = [];
  for (const d of devices) {
    const db = await d.app.main.database();
    const has = (
      await db.query(
        `select value from ${{ b: "books", c: "collections", n: "notes" }[key[0]!]} where key = ?`,
        [key],
      )
    )[0];
    const v = has ? JSON.parse(has[0] as string) : null;
    const out = (await db.query("select value from outgoing_deltas")).map(([x]) => JSON.parse(x as string));
    const dd = await d.app.delta.database();
    const up = (await dd.query("select value from uploading_deltas")).map(([x]) => JSON.parse(x as string));
    const q = [...out.map((x) => ["o", x]), ...up.map((x) => ["u", x])]
      .filter(([, x]) => x.model_key === key)
      .map(([k, x]) => k + x.method + String(x.created_at).slice(-7))
      .join(",");
    const p = d.app.firstSync;
    const pend = [
      (await p.merge.load()) && "M",
      (await p.upload.load()) && "U",
      (await p.download.load()) && "D",
    ]
      .filter(Boolean)
      .join("");
    states.push(
      `${d.name}:${v ? eval(process.env.SHOW ?? "1") : "-"}{${q}}${pend ? `[${pend}]` : ""}v${(await d.app.user.get())?.dbVersion}`,
    );
  }
  if (process.env.PIC)
    for (const [i, d] of devices.entries())
      states[i] += (await d.files.exists("/documents/" + process.env.PIC)) ? "P" : "";
  const c = device.world.cloud;
  if (process.env.PIC && c.files.has(process.env.PIC)) states.push("CLOUDP");
  appendFileSync(
    "/tmp/trace.txt",
    `${what} ${device.name} | ${states.join(" ")} | cloud v${c.document?.dbVersion} dbs ${[...c.files.keys()].filter((f) => f.startsWith("db/"))} changes ${c.taken.length} has ${c.taken.filter((t) => t.model_key === key).map((t) => t.method + t.uploaded_at)}\n`,
  );
}

test("devices that edit, lose answers and are killed end with the same books and notes", {
  timeout: 10_000 * RUNS,
}, async () => {
  for (let run = FIRST; run < FIRST + RUNS; run++) {
    const world = new TestWorld(run);
    const { random } = world;
    const devices: TestDevice[] = [];
    const [copies, saved]: [Blob[], (() => void)[]] = [[], []];
    for (const name of ["phone", "tablet", "computer"]) {
      const clockAhead = random.chance(0.3) ? random.pick([-3, -1, 2])! * HOUR : 0;
      const device = await new TestDevice(name, world, clockAhead).start();
      for (let edit = 0; edit < 3; edit++) await device.edit();
      await device.signIn();
      devices.push(device);
    }
    for (let step = 0; step < STEPS; step++) {
      const device = random.pick(devices)!;
      await device.start();
      if (process.env.TRACE) await trace(`step ${step}`, devices, device);
      if (random.chance(0.1)) await takeLargeStep(device, copies, saved);
      else if (random.chance(0.6)) await device.edit();
      else await device.sync();
    }
    world.calmDown();
    for (let round = 0; round < 14; round++)
      for (const device of devices) {
        await device.start();
        if (process.env.TRACE) await trace(`round ${round}`, devices, device);
        await device.sync();
      }
    const contents = [];
    for (const device of devices) contents.push(await (await device.start()).content());
    const [first, ...others] = contents;
    if (process.env.DIFF)
      for (const kind of ["books", "notes", "collections"]) {
        const keys = new Set(contents.flatMap((c) => Object.keys(c[kind])));
        for (const key of keys) {
          const texts = contents.map((c) => JSON.stringify(c[kind][key]));
          if (new Set(texts).size > 1) {
            const fields = [...new Set(contents.flatMap((c) => Object.keys(c[kind][key] ?? {})))].filter(
              (f) => new Set(contents.map((c) => JSON.stringify(c[kind][key]?.[f]))).size > 1,
            );
            appendFileSync(
              "/tmp/diff.txt",
              `run ${run} ${key} ${fields.slice(0, 4).map((f) => f + "=" + contents.map((c) => JSON.stringify(c[kind][key]?.[f])?.slice(0, 60)).join(" | "))}\n`,
            );
          }
        }
      }
    for (const other of others) expect.soft(other, `run ${run}`).toEqual(first);
    expect.soft(first!.missing, `run ${run}`).toEqual([]);
    expect.soft(await devices[0]!.lostSessions(), `run ${run}`).toEqual([]);
    expect
      .soft(await Promise.all(devices.map((device) => device.waiting())), `run ${run}`)
      .toEqual([0, 0, 0]);
  }
});
