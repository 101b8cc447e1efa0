import type { TimerAction, TimerActionStore, TimerDisplay, TimerMessage } from "./TimerDisplay";

declare const self: ServiceWorkerGlobalScope;

const ACTIONS: TimerActionStore = "timer-actions";
const TAG = "reading-timer";

/** Browsers know more than our types. */
interface TimerNotification extends NotificationOptions {
  timestamp: number;
  actions: { action: TimerAction["action"]; title: string }[];
}

let lastStep: Promise<unknown> = Promise.resolve();

/** For the service worker: shows the reading timer, and does what the reader asks for there. */
export function followTimer(): void {
  self.addEventListener("message", (event) => {
    const { timerDisplay } = event.data as Partial<TimerMessage>;
    if (timerDisplay === undefined) return;
    // In turn: a timer may end before it is shown.
    lastStep = lastStep.then(() => (timerDisplay ? show(timerDisplay) : hide())).catch(console.error);
    event.waitUntil(lastStep);
  });
  self.addEventListener("notificationclick", (event) => {
    event.waitUntil(answer(event.notification, event.action));
  });
}

async function answer(notification: Notification, button: string): Promise<void> {
  const time = Date.now();
  const action = notification.tag === TAG ? button : "";
  if (action) {
    // The app may be closed, and reads this when it is opened again.
    const store = await caches.open(ACTIONS);
    await store.put(`/${time}/${action}`, new Response());
  }
  if (action === "pause" || action === "resume") await show(afterAction(notification.data, action, time));
  else notification.close();

  const pages = await self.clients.matchAll({ type: "window", includeUncontrolled: true });
  for (const page of pages) page.postMessage(ACTIONS);
  if (action === "pause" || action === "resume") return;
  if (pages[0]) await pages[0].focus();
  else await self.clients.openWindow("/");
}

function afterAction(timer: TimerDisplay, action: "pause" | "resume", now: number): TimerDisplay {
  const elapsedTimeInMs = timer.isPlaying ? now - timer.timerStartTimeInMs : timer.elapsedTimeInMs;
  const timerStartTimeInMs = now - elapsedTimeInMs;
  return { ...timer, elapsedTimeInMs, timerStartTimeInMs, isPlaying: action === "resume" };
}

async function show(timer: TimerDisplay): Promise<void> {
  const { isPlaying, labelReading, labelPaused, labelPause, labelResume, labelDone } = timer;
  const options: TimerNotification = {
    tag: TAG,
    body: isPlaying ? labelReading : `${labelPaused} · ${clockText(timer.elapsedTimeInMs)}`,
    icon: timer.bookCoverPath || "/icon.png",
    // From here the system counts how long ago it was.
    timestamp: isPlaying ? timer.timerStartTimeInMs : Date.now(),
    silent: true,
    actions: [
      isPlaying ? { action: "pause", title: labelPause } : { action: "resume", title: labelResume },
      { action: "done", title: labelDone },
    ],
    data: timer,
  };
  await self.registration.showNotification(timer.bookTitle, options);
}

async function hide(): Promise<void> {
  // In an iPhone's tab there are none.
  for (const shown of (await self.registration.getNotifications?.({ tag: TAG })) ?? []) shown.close();
}

function clockText(milliseconds: number): string {
  const seconds = Math.trunc(milliseconds / 1000);
  const parts = [seconds / 3600, (seconds / 60) % 60, seconds % 60];
  return parts.map((part) => String(Math.trunc(part)).padStart(2, "0")).join(":");
}
