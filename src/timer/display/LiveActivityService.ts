import type { Unsubscribe } from "@/platform/EventStream";
import { logError } from "@/platform/log";
import { NotificationService } from "@/platform/NotificationService";
import type { TimerAction, TimerActionStore, TimerDisplay, TimerMessage } from "./TimerDisplay";

const ACTIONS: TimerActionStore = "timer-actions";

/** Shows the reading timer where the reader sees it with the app out of sight, and tells what he does there. */
export const LiveActivityService = {
  create(display: TimerDisplay): void {
    if (NotificationService.isEnabled) tell({ timerDisplay: display });
  },

  stopTimer(): void {
    tell({ timerDisplay: null });
  },

  /** Tells that there are actions to take. */
  listen(listener: () => void): Unsubscribe {
    const worker = globalThis.navigator?.serviceWorker;
    const hear = ({ data }: MessageEvent) => {
      if (data === ACTIONS) listener();
    };
    worker?.addEventListener("message", hear);
    return () => worker?.removeEventListener("message", hear);
  },

  /** What the reader has done there since the last call, also while the app was closed. Each is told once. */
  async takeActions(): Promise<TimerAction[]> {
    if (!("caches" in globalThis)) return [];
    const taken: TimerAction[] = [];
    try {
      const store = await caches.open(ACTIONS);
      for (const request of await store.keys()) {
        const [, time, action] = new URL(request.url).pathname.split("/");
        if (await store.delete(request)) {
          taken.push({ action: action as TimerAction["action"], time: Number(time) });
        }
      }
    } catch (error) {
      // On a full disk not even an empty store opens, and the timer goes on without it.
      logError("What was done outside the app can't be read", error);
    }
    return taken;
  },
};

async function tell(message: TimerMessage): Promise<void> {
  const workers = globalThis.navigator?.serviceWorker;
  const registration = await workers?.getRegistration();
  // At the first visit it is still being installed, for as long as the app's files take, and can't show anything.
  const worker = registration?.active ?? (registration?.installing && (await workers!.ready).active);
  if (!worker) return;
  while (worker.state === "activating") {
    await new Promise((changed) => worker.addEventListener("statechange", changed, { once: true }));
  }
  worker.postMessage(message);
}
