import { setTimeout } from "node:timers/promises";
import { expect, test } from "vitest";
import { TurnsOfEach } from "./Turns.ts";

test("who asks for much leaves most of the time to others, who wait for nobody", async () => {
  const turns = new TurnsOfEach(1, 5);
  const { signal } = new AbortController();
  const start = performance.now();
  const end = async (name: string) => {
    await turns.take(name, signal, () => setTimeout(20));
    return performance.now() - start;
  };
  const greedy = Array.from({ length: 8 }, () => end("ann"));
  const others = await Promise.all([end("ben"), end("eve")]);
  const all = await Promise.all(greedy);
  expect(Math.max(...others)).toBeLessThan(all[3]!);
  // Without rests it would be 160.
  expect(all.at(-1)).toBeGreaterThan(400);
});
