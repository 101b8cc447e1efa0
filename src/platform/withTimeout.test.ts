import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { TimeoutError, withTimeout } from "./withTimeout";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const after = <T>(time: number, act: () => T) =>
  new Promise<T>((done, fail) => {
    setTimeout(() => {
      try {
        done(act());
      } catch (error) {
        fail(error);
      }
    }, time);
  });

test("whatever comes first counts: the answer, its failure, or the end of the time", async () => {
  const outcomes = Promise.allSettled([
    withTimeout(after(1000, () => "answer")),
    withTimeout(
      after(1000, () => {
        throw new Error("refused");
      }),
    ),
    withTimeout(
      after(2000, () => "late"),
      1500,
    ),
  ]);
  await vi.runAllTimersAsync();
  expect(await outcomes).toEqual([
    { status: "fulfilled", value: "answer" },
    { status: "rejected", reason: new Error("refused") },
    { status: "rejected", reason: new TimeoutError(1500) },
  ]);
  expect(new TimeoutError(1500).message).toBe("Operation timed out after 1 seconds");
});
