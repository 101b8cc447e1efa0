import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { answerPush } from "./answerPush";
import { NotificationService } from "./NotificationService";
import { showDueNotices, storePlan } from "./plannedNotices";

const MINUTE = 60_000;
const APPLE = "https://web.push.apple.com/abc";
const GOOGLE = "https://fcm.googleapis.com/fcm/send/abc";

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

/** A phone that is woken from there, and lists what it shows a moment later. */
function openPhone(endpoint: string) {
  const titles: string[] = [];
  const shown = new Map<string, number>();
  const subscription = { endpoint, options: { applicationServerKey: new ArrayBuffer(0) } };
  const registration = {
    pushManager: { getSubscription: async () => subscription },
    async showNotification(title: string, { tag }: { tag: string }) {
      titles.push(title);
      shown.set(tag, Date.now() + 150);
    },
    getNotifications: async ({ tag }: { tag: string }) =>
      (shown.get(tag) ?? Number.POSITIVE_INFINITY) > Date.now() ? [] : [{ close: () => shown.delete(tag) }],
  };
  return { registration: registration as unknown as ServiceWorkerRegistration, titles, shown };
}

test.each([
  { from: APPLE, isDue: true, titles: ["The time is up"], left: 1 },
  { from: APPLE, isDue: false, titles: ["Verolind"], left: 0 },
  { from: GOOGLE, isDue: false, titles: [], left: 0 },
])("woken from $from, with something due: $isDue", async ({ from, isDue, titles, left }) => {
  const phone = openPhone(from);
  const time = Date.now() + (isDue ? 0 : MINUTE);
  await storePlan("timer", [{ id: 1, title: "The time is up", time }]);
  const answered = answerPush(phone.registration);
  await vi.advanceTimersByTimeAsync(10_000);
  await answered;
  expect(phone.titles).toEqual(titles);
  expect(phone.shown.size).toBe(left);
});

test.each([
  { from: APPLE, told: [1] },
  { from: GOOGLE, told: [] },
])("what the open app has shown is told in time to who wakes it from $from", async ({ from, told }) => {
  const { registration, titles } = openPhone(from);
  vi.stubGlobal("Notification", { permission: "granted" });
  Object.assign(navigator, { serviceWorker: { getRegistration: async () => registration } });
  /** How many times the server was told to wake the app at, each time that it was told. */
  const plans: number[] = [];
  vi.stubGlobal("fetch", async (_: string, { body }: RequestInit) => {
    if (body) plans.push(JSON.parse(String(body)).waits.length);
    return new Response("");
  });
  const notice = (minutes: number) => ({
    id: minutes,
    title: `After ${minutes}`,
    time: Date.now() + minutes * MINUTE,
  });
  await NotificationService.plan("timer", [notice(1), notice(2)]);
  await vi.advanceTimersByTimeAsync(MINUTE - 1);
  expect(plans.splice(0)).toEqual([2]);
  // The server waits for two seconds, and the network takes its part of them.
  await vi.advanceTimersByTimeAsync(100);
  expect(titles).toEqual(["After 1"]);
  expect(plans).toEqual(told);
});

test("where there are no notifications, none is planned, and none is to be taken away", async () => {
  Object.assign(navigator, { serviceWorker: { getRegistration: async () => ({}) } });
  await NotificationService.plan("timer", [{ id: 1, title: "The time is up", time: Date.now() }]);
  await NotificationService.cancel(1);
  expect(await NotificationService.hasMissed("timer")).toBe(false);
});
