/*
 * Pins down when `CheckLock` asks for the code again, on faked time: `awayFor` leaves the app and
 * moves the clock before each look at `enabled`. Every test gets a new lock, so no pardon carries
 * over.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { CheckLock } from "./CheckLock";

let lock: CheckLock;
beforeEach(() => {
  vi.useFakeTimers();
  lock = new CheckLock();
});
afterEach(() => vi.useRealTimers());

const pass = (seconds: number) => vi.advanceTimersByTime(seconds * 1000);

function awayFor(seconds: number): void {
  lock.leave();
  pass(seconds);
}

test("coming back asks, but not from a picker or the share sheet", async () => {
  awayFor(1);
  expect(lock.enabled).toBe(true);

  await lock.suspendWhile(async () => awayFor(60));
  expect(lock.enabled).toBe(false);
  // The app that the reader shares with opens after the sheet has answered.
  awayFor(60);
  // The step's end allowed one more second, and this leave falls within it, so `backUntil` moves
  // on to 300 seconds from here.
  expect(lock.enabled).toBe(false);

  pass(5);
  awayFor(1);
  expect(lock.enabled).toBe(true);
});

test("neither a step that fails, nor one that never ends, nor a long absence leaves the lock off", async () => {
  await expect(lock.suspendWhile(() => Promise.reject(new Error("no camera")))).rejects.toThrow("no camera");
  pass(5);
  awayFor(1);
  expect(lock.enabled).toBe(true);

  void lock.suspendWhile(() => new Promise(() => {}));
  awayFor(60 * 60);
  expect(lock.enabled).toBe(true);
  void lock.suspendWhile(() => new Promise(() => {}));
  awayFor(1);
  expect(lock.enabled).toBe(false);
  // The leave before used up the suspension, so this one sets `backUntil` to 0.
  awayFor(1);
  expect(lock.enabled).toBe(true);
});

test("the prompt for finger or face may hide the app for a moment", () => {
  lock.markUnlocked();
  // At 2999 ms the grace of 3000 still holds; one more millisecond ends it.
  awayFor(2.999);
  expect(lock.enabled).toBe(false);
  pass(0.001);
  expect(lock.enabled).toBe(true);
});
