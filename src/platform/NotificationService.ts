import { logDebug, logError } from "./log";

interface NotificationRequest {
  /** A later request with the same number takes the place of this one. */
  id: number;
  title: string;
  body?: string;
  date: Date;
}

/** By their number. */
const planned = new Map<number, ReturnType<typeof setTimeout>>();

/** The system's notifications. They are planned by the page, so they come as long as the browser keeps it open. */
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

  schedule(request: NotificationRequest): void {
    const { id, date } = request;
    const wait = date.getTime() - Date.now();
    if (wait < 0) {
      logDebug(`Scheduled time is in the past: ${date}`);
      return;
    }
    clearTimeout(planned.get(id));
    planned.set(
      id,
      setTimeout(() => show(request), wait),
    );
  },

  /** Takes it back, or away when it is shown already. */
  async cancel(id: number): Promise<void> {
    clearTimeout(planned.get(id));
    planned.delete(id);
    const registration = await findRegistration();
    for (const shown of (await registration?.getNotifications({ tag: String(id) })) ?? []) shown.close();
  },
};

/** Only through the service worker can they be shown on a phone. */
const findRegistration = async () => globalThis.navigator?.serviceWorker?.getRegistration();

async function show({ id, title, body }: NotificationRequest): Promise<void> {
  planned.delete(id);
  if (!NotificationService.isEnabled) return;
  try {
    const registration = await findRegistration();
    await registration?.showNotification(title, { body, tag: String(id), icon: "/icon.png" });
  } catch (error) {
    logError(`The notification ${id} can't be shown`, error);
  }
}
