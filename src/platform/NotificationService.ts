import { logDebug, logError } from "./log";
import {
  hasMissedNotice,
  type NoticeType,
  type PlannedNotice,
  showDueNotices,
  storePlan,
} from "./plannedNotices";
import { isWakingCounted, planWakeUps } from "./wakeUps";

/** When the next notice of a plan is due. */
let next: ReturnType<typeof setTimeout> | undefined;
/** Browsers take a longer wait for none. */
const LONGEST_WAIT = 2 ** 31 - 1;

/** The system's notifications. */
export const NotificationService = {
  /** "default" until the reader was asked. A browser without notifications has refused them. */
  get permission(): NotificationPermission {
    return globalThis.Notification?.permission ?? "denied";
  },

  get isEnabled(): boolean {
    return this.permission === "granted";
  },

  /** The browser asks the reader, but only once. */
  async requestPermission(): Promise<boolean> {
    return (await Notification.requestPermission()) === "granted";
  },

  /** Takes one away that is shown. */
  async cancel(id: number): Promise<void> {
    const registration = await findRegistration();
    // In an iPhone's tab there are none.
    for (const shown of (await registration?.getNotifications?.({ tag: String(id) })) ?? []) shown.close();
  },

  /**
   * Plans notices for what is to come, in the place of the last plan of the same type. With the app closed the service
   * worker shows them, which our server wakes at their time, and some browsers from time to time.
   */
  async plan(type: NoticeType, notices: readonly PlannedNotice[]): Promise<void> {
    const registration = await findRegistration();
    if (!registration) return;
    await storePlan(type, this.isEnabled ? notices : []);
    await showDue(registration);
    planWakeUps(registration);
    if (notices.length > 0) await wakeServiceWorker(registration);
  },

  /** Whether the reader has missed one of them: nobody was there to show it on its day. */
  async hasMissed(type: NoticeType): Promise<boolean> {
    return (await findRegistration()) !== undefined && hasMissedNotice(type);
  },
};

async function showDue(registration: ServiceWorkerRegistration): Promise<void> {
  try {
    const { hasShown, next: time } = await showDueNotices(registration);
    clearTimeout(next);
    if (time) next = setTimeout(showDue, Math.min(time - Date.now(), LONGEST_WAIT), registration);
    // At once: the server is about to wake the app for it.
    if (hasShown && (await isWakingCounted(registration))) planWakeUps(registration, 0);
  } catch (error) {
    logError("A notice can't be shown", error);
  }
}

/** Not in the list of what browsers have in common. */
interface WithPeriodicSync {
  periodicSync?: { register(tag: string, options: { minInterval: number }): Promise<void> };
}

async function wakeServiceWorker(registration: ServiceWorkerRegistration & WithPeriodicSync): Promise<void> {
  try {
    await registration.periodicSync?.register("notices", { minInterval: 12 * 60 * 60 * 1000 });
  } catch (error) {
    logDebug(`Notices come only while the app is open: ${error}`);
  }
}

/** Only through the service worker can they be shown on a phone. */
const findRegistration = async () => globalThis.navigator?.serviceWorker?.getRegistration();
