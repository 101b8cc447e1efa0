import { afterEach, beforeEach, expect, test, vi } from "vitest";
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

test("devices that edit, lose answers and are killed end with the same books and notes", {
  timeout: 10_000 * RUNS,
}, async () => {
  for (let run = FIRST; run < FIRST + RUNS; run++) {
    const world = new TestWorld(run);
    const { random } = world;
    const devices: TestDevice[] = [];
    for (const name of ["phone", "tablet", "computer"]) {
      const clockAhead = random.chance(0.3) ? random.pick([-3, -1, 2])! * HOUR : 0;
      devices.push(await new TestDevice(name, world, clockAhead).start());
    }
    for (let step = 0; step < STEPS; step++) {
      const device = random.pick(devices)!;
      if (random.chance(0.6)) await device.edit();
      else await device.sync();
    }
    world.calmDown();
    for (let round = 0; round < 12; round++) for (const device of devices) await device.sync();
    const [first, ...others] = await Promise.all(devices.map((device) => device.content()));
    for (const other of others) expect.soft(other, `run ${run}`).toEqual(first);
    expect.soft(first!.missing, `run ${run}`).toEqual([]);
    expect.soft(await devices[0]!.lostSessions(devices), `run ${run}`).toEqual([]);
    expect
      .soft(await Promise.all(devices.map((device) => device.waiting())), `run ${run}`)
      .toEqual([0, 0, 0]);
  }
});
