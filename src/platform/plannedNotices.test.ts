import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { showDueNotices, storePlan } from "./plannedNotices";

beforeEach(() => {
  vi.useFakeTimers();
  const stored = new Map<string, Response>();
  const store = {
    keys: async () => [...stored.keys()],
    match: async (address: string) => stored.get(address)?.clone(),
    put: async (address: string, answer: Response) => void stored.set(address, answer),
  };
  vi.stubGlobal("caches", { open: async () => store });
  vi.stubGlobal("navigator", { locks: { request: (_: string, work: () => unknown) => work() } });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test.each([
  { planned: "2024-05-03T09:00", now: "2024-05-03T23:59", isShown: true },
  { planned: "2024-05-03T09:00", now: "2024-05-04T00:01", isShown: false },
  { planned: "2024-05-03T23:59:59", now: "2024-05-04T00:00:01", isShown: true },
  { planned: "2024-05-03T23:59:59", now: "2024-05-04T01:30", isShown: false },
  { planned: "2024-05-03T09:00", now: "2024-05-03T08:59", isShown: false },
])("a notice of $planned, looked at on $now", async ({ planned, now, isShown }) => {
  const showNotification = vi.fn();
  await storePlan("timer", [{ id: 1, title: "The time is up", time: new Date(planned).getTime() }]);
  vi.setSystemTime(new Date(now));
  await showDueNotices({ showNotification } as unknown as ServiceWorkerRegistration);
  expect(showNotification).toHaveBeenCalledTimes(isShown ? 1 : 0);
});
