/*
 * Tests how latest drops results that come too late, and how dispose silences loads and timers,
 * through a small subclass that opens the protected methods.
 */
import { expect, test, vi } from "vitest";
import { ViewModel } from "./ViewModel";

class Search extends ViewModel<{ found: string }> {
  constructor() {
    super({ found: "" });
  }

  find(answer: Promise<string>): Promise<boolean> {
    return this.latest(
      "find",
      () => answer,
      (found) => this.setState({ found }),
    );
  }

  findLater(found: string): void {
    this.after(500, () => this.setState({ found }));
  }
}

test("an overtaken load changes nothing, whether it succeeds or fails", async () => {
  const search = new Search();
  const slow = new Promise<string>((resolve) => setTimeout(resolve, 5, "old"));
  const failing = new Promise<string>((_, reject) => setTimeout(reject, 5, new Error("too late")));
  // All three calls share the name "find" and take turns 1, 2 and 3 before an answer arrives, so
  // the first two end as false, even the rejected one.
  const overtaken = [search.find(slow), search.find(failing)];
  expect(await search.find(Promise.resolve("newest"))).toBe(true);
  expect(await Promise.all(overtaken)).toEqual([false, false]);
  expect(search.state.found).toBe("newest");
  // Turn 4 has no successor, so its error reaches the caller.
  await expect(search.find(Promise.reject(new Error("in time")))).rejects.toThrow("in time");
});

test("nothing happens to a screen that has gone", async () => {
  vi.useFakeTimers();
  const search = new Search();
  const watcher = vi.fn();
  search.subscribe(watcher);
  const load = search.find(Promise.resolve("late"));
  search.findLater("later still");
  search.dispose();
  // After dispose, own releases at once, so this timer is cleared as soon as it is set.
  search.findLater("after the end");
  expect(await load).toBe(false);
  vi.runAllTimers();
  vi.useRealTimers();
  expect(search.state.found).toBe("");
  expect(watcher).not.toHaveBeenCalled();
});
