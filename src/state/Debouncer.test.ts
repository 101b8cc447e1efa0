/*
 * Checks on faked time that `Debouncer` hands on one value per burst and skips a repeated one.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Debouncer } from "./Debouncer";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test("only the last value of a burst is handed on, and none twice in a row", () => {
  const handled: string[] = [];
  const debouncer = new Debouncer<string>(200, (value) => handled.push(value));
  debouncer.trigger("d");
  vi.advanceTimersByTime(150);
  debouncer.trigger("du");
  vi.advanceTimersByTime(150);
  // The same value again does not put off the end of the burst.
  debouncer.trigger("du");
  // The timer set for "du" at 150 ms is due at 350, which is 150 + 150 + 50; a restart by the
  // repeated "du" would have made it 500.
  vi.advanceTimersByTime(50);
  expect(handled).toEqual(["du"]);

  debouncer.trigger("du");
  vi.advanceTimersByTime(200);
  debouncer.trigger("dune");
  debouncer.cancel();
  vi.advanceTimersByTime(200);
  expect(handled).toEqual(["du"]);

  // `cancel` also forgot the latest value, so the same "dune" counts as new here.
  debouncer.trigger("dune");
  vi.advanceTimersByTime(200);
  expect(handled).toEqual(["du", "dune"]);
});

test("without values every trigger counts", () => {
  const reload = vi.fn();
  const debouncer = new Debouncer<void>(500, reload);
  for (let i = 0; i < 2; i++) {
    debouncer.trigger();
    debouncer.trigger();
    vi.advanceTimersByTime(500);
  }
  expect(reload).toHaveBeenCalledTimes(2);
});
