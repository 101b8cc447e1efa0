/*
 * Runs the view model over databases in memory and a fake clock, and compares the time it counts
 * with the time that was let pass. The tests open the timer by openTimer, where it starts at once
 * under the default settings; handing over the databases of an earlier call plays a restart of the
 * app. Time moves with its timeouts by pass, while moveClock moves only the date, and show hides
 * the page or brings it back.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { secondsInDay } from "@/model/stats/timerLogDays";
import { resetLocator } from "@/platform/locator";
import { memoryDatabases } from "@/platform/testing/memoryDatabase";
import { memoryReading } from "@/reading/testing/memoryReading";
import { ReadTimerViewModel } from "./ReadTimerViewModel";

const MINUTE = 60_000;
const screen = { onCountdownEnd: vi.fn(), onDone: vi.fn() };
let page: EventTarget & { visibilityState: string };
let open: ReadTimerViewModel | undefined;

beforeEach(() => {
  // Date and performance are both faked, since a changed clock shows only as a difference between
  // them: setSystemTime moves the date and leaves performance.now alone. Months count from 0, so
  // this is 10 March, 20:00.
  vi.useFakeTimers({
    now: new Date(2026, 2, 10, 20, 0),
    toFake: ["Date", "performance", "setTimeout", "clearTimeout"],
  });
  page = Object.assign(new EventTarget(), { visibilityState: "visible" });
  vi.stubGlobal("document", page);
});
afterEach(async () => {
  open?.dispose();
  await resetLocator();
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.clearAllMocks();
});

function show(isVisible: boolean): void {
  page.visibilityState = isVisible ? "visible" : "hidden";
  page.dispatchEvent(new Event("visibilitychange"));
}

/** The app as it starts on a disk, with the timer of its one book open. */
async function openTimer(databases = memoryDatabases()) {
  const app = await memoryReading(databases);
  if (!(await app.storage.books.get("b"))) {
    await app.addBook({ totalPage: 300 });
    await app.startReading.call("b");
  }
  open = new ReadTimerViewModel(await app.stored(), screen);
  open.start();
  // Moves no time, but lets the promises of opening settle; before that the timer neither has its
  // stored state nor runs.
  await pass(0);
  return { ...app, databases, timer: open, read: () => open!.state.seconds / 60 };
}

const pass = (minutes: number) => vi.advanceTimersByTimeAsync(minutes * MINUTE);
/** Only the clock moves: somebody changes it, or the device sleeps. */
const moveClock = (minutes: number) => vi.setSystemTime(Date.now() + minutes * MINUTE);

test("only the time is counted in which the timer runs", async () => {
  const { timer, storage } = await openTimer();
  await vi.advanceTimersByTimeAsync(90_400);
  timer.pause();
  await pass(10);
  expect(timer.state.seconds).toBe(90);
  expect(await storage.timerRecord.load()).toMatchObject({ elapsedTime: 90_400, isPlaying: false });

  timer.play();
  await pass(1);
  // Asked for from outside while it runs already.
  timer.play();
  await pass(1);
  // 90.4 seconds and two minutes make 210.4. The second play folds the first minute into the
  // elapsed time instead of dropping it.
  expect(timer.state.seconds).toBe(210);
});

test.each([
  ["running", 35],
  ["paused", 5],
])("a timer that is %s when the app dies is right at the next start", async (state, expected) => {
  const { timer, databases } = await openTimer();
  await pass(5);
  if (state === "paused") timer.pause();
  // Lets the pause reach the storage before the app dies.
  await pass(0);
  timer.dispose();
  await pass(30);
  const next = await openTimer(databases);
  expect([next.read(), next.timer.state.timer.isPlaying]).toEqual([expected, state === "running"]);
});

test.each([-120, 45])(
  "a clock that is changed by %i minutes in sight of the timer changes nothing",
  async (minutes) => {
    const { timer, read } = await openTimer();
    timer.setCountdown(3600);
    await pass(10);
    const sinceStart = performance.now.bind(performance);
    // A fraction of a millisecond, which Date can't show, must not be taken for a changed clock.
    vi.spyOn(performance, "now").mockImplementation(() => sinceStart() + 0.3);
    moveClock(minutes);
    await pass(10);
    timer.pause();
    expect([read(), timer.state.secondsLeft]).toEqual([20, 2400]);
    // The start moves with the clock: begun at 20:00, with 45 minutes added, it is 20:45 when the
    // clock shows 21:05.
    expect(timer.state.timer.initialStartTime).toBe(Date.now() - 20 * MINUTE);
  },
);

test("out of sight a device may sleep; a clock that was set back there takes no minute away", async () => {
  const { timer, read, databases } = await openTimer();
  await pass(10);
  show(false);
  // A jump forward out of sight counts as sleep, so 10 minutes become 40.
  moveClock(30);
  show(true);
  await pass(0);
  expect(read()).toBe(40);

  show(false);
  await pass(0);
  timer.dispose();
  moveClock(-300);
  show(true);
  const next = await openTimer(databases);
  await pass(5);
  // Hiding had folded the 40 minutes into the elapsed time. The stored start then lay ahead of the
  // clock and added nothing, so only the five new minutes come on top.
  expect(next.read()).toBe(45);
  // The session can't have begun after that.
  await next.timer.finish((session) => next.saveSession.call(session));
  const [log] = (await next.stored()).value.reads[0]!.readTimerList;
  // The first start was stored as 20:00 and the clock now shows 15:45, so the start in the log has
  // to follow from the time read.
  expect(log!.createdAt - log!.readStartedAt).toBe(45 * MINUTE);
});

test("a session across midnight counts on both days, once", async () => {
  vi.setSystemTime(new Date(2026, 2, 10, 23, 50));
  const { timer, saveSession, stored, storage } = await openTimer();
  await pass(30);
  expect(await timer.finish((session) => saveSession.call({ ...session, page: 20 }))).toBe(true);
  const [log] = (await stored()).value.reads[0]!.readTimerList;
  const minutesOn = (day: number) => secondsInDay(log!, new Date(2026, 2, day, 12)) / 60;
  expect([minutesOn(10), minutesOn(11)].map(Math.round)).toEqual([10, 20]);

  // The finished timer is paused, so hiding the page writes no record; a new one would bring the
  // saved session back at the next start.
  show(false);
  show(true);
  await pass(1);
  expect(await storage.timerRecord.load()).toBeNull();
});

test("a countdown runs with the timer, is told once, and leaves the timer running", async () => {
  const { timer, read } = await openTimer();
  timer.pause();
  timer.setCountdown(600);
  await pass(10);
  expect(timer.state.secondsLeft).toBe(600);
  timer.play();
  await pass(9);
  expect(screen.onCountdownEnd).not.toHaveBeenCalled();
  await pass(2);
  expect(screen.onCountdownEnd).toHaveBeenCalledExactlyOnceWith(600);
  // Eleven minutes are read and the countdown is gone: it is set to 0 before the page is told, so
  // later ticks don't tell it again.
  expect([read(), timer.state.timer.isPlaying, timer.state.timer.countdown]).toEqual([11, true, 0]);
});

test("the end of a countdown is announced out of sight, unless the timer was paused", async () => {
  const showNotification = vi.fn(async () => {});
  const registration = { showNotification, getNotifications: async () => [] };
  vi.stubGlobal("Notification", { permission: "granted" });
  const plans = new Map<string, Response>();
  vi.stubGlobal("caches", {
    open: async () => ({
      keys: async () => [...plans.keys()],
      match: async (type: string) => plans.get(type)?.clone(),
      put: async (type: string, plan: Response) => void plans.set(type, plan),
    }),
  });
  vi.stubGlobal("navigator", {
    locks: { request: (_: string, work: () => unknown) => work() },
    serviceWorker: {
      // This registration has no worker, so the timer's own display is not sent and only the
      // planned notice can count.
      getRegistration: async () => registration,
      addEventListener() {},
      removeEventListener() {},
    },
  });
  const { timer } = await openTimer();
  timer.setCountdown(600);
  timer.pause();
  show(false);
  await pass(20);
  expect(showNotification).not.toHaveBeenCalled();

  show(true);
  timer.play();
  show(false);
  await pass(9);
  expect(showNotification).not.toHaveBeenCalled();
  await pass(1);
  expect(showNotification).toHaveBeenCalledOnce();
  // Out of sight, refresh returns before it tells the page; the end is told when comeBack
  // refreshes.
  expect(screen.onCountdownEnd).not.toHaveBeenCalled();
  show(true);
  await pass(0);
  expect(screen.onCountdownEnd).toHaveBeenCalledOnce();
});

test("the screen stays on while the timer runs, for who likes that", async () => {
  const lock = { released: false, release: vi.fn() };
  const request = vi.fn(async () => lock);
  vi.stubGlobal("navigator", { wakeLock: { request } });
  const { timer, settings } = await openTimer();
  // The timer runs already, but the view model looks at the setting only in prepare, so play is
  // called again below to make it count.
  expect(request).not.toHaveBeenCalled();
  settings.settings.wakeLockOnReadTimer = true;
  timer.play();
  await pass(0);
  expect(request).toHaveBeenCalledOnce();
  timer.pause();
  await pass(0);
  expect(lock.release).toHaveBeenCalledOnce();
});

test("the page is drawn once a second, and not at all out of sight", async () => {
  const { timer } = await openTimer();
  const draw = vi.fn();
  timer.subscribe(draw);
  await pass(1);
  expect(draw).toHaveBeenCalledTimes(60);
  show(false);
  // Hiding stores the timer and redraws by itself; only what follows is to be counted.
  draw.mockClear();
  await pass(60);
  expect(draw).not.toHaveBeenCalled();
  expect(vi.getTimerCount()).toBe(0);
});

test("what the reader does outside the app counts from when he did it", async () => {
  const noted = new Map<string, { url: string }>();
  // Notes an action the way the service worker does, with the time in the path before the action.
  const press = (action: string) => noted.set(action, { url: `http://app/${Date.now()}/${action}` });
  const store = {
    keys: async () => [...noted.values()],
    delete: async (request: { url: string }) => noted.delete(request.url.split("/").at(-1)!),
  };
  vi.stubGlobal("caches", { open: async () => store });

  const { timer, databases } = await openTimer();
  await pass(5);
  timer.dispose();
  press("pause");
  await pass(60);
  press("resume");
  await pass(5);
  press("done");
  await pass(60);
  const next = await openTimer(databases);
  // Five minutes up to the pause and five from resume to done; the hour between and the hour after
  // are left out.
  expect([next.read(), next.timer.state.timer.isPlaying]).toEqual([10, false]);
  expect(screen.onDone).toHaveBeenCalledOnce();
});

test("a timer that was left goes on when the disk is full", async () => {
  const { timer, databases } = await openTimer();
  await pass(5);
  timer.dispose();
  vi.spyOn(console, "error").mockImplementation(() => {});
  vi.stubGlobal("caches", { open: () => Promise.reject(new DOMException("full", "UnknownError")) });
  const next = await openTimer(databases);
  await pass(5);
  expect([next.read(), next.timer.state.timer.isPlaying]).toEqual([10, true]);
  vi.mocked(console.error).mockRestore();
});
