import { logDebug } from "./log";
import { waitingTimes } from "./plannedNotices";
import { withTimeout } from "./withTimeout";

const ADDRESS = "/api/wake-ups";
/** Plans of several types are made one after the other. */
const PAUSE = 500;

let pause: ReturnType<typeof setTimeout> | undefined;

/**
 * Lets the server wake the service worker whenever a planned notice is due, so that it comes with the app closed, too.
 * The server learns the times alone. Nobody waits for it: without a network it is told later.
 */
export function planWakeUps(registration: ServiceWorkerRegistration, wait = PAUSE): void {
  clearTimeout(pause);
  pause = setTimeout(() => void send(registration), wait);
}

/** Apple no longer wakes an app that had nothing to show three times, until the reader opens it. */
export async function isWakingCounted(registration: ServiceWorkerRegistration): Promise<boolean> {
  const subscription = await registration.pushManager?.getSubscription();
  return subscription ? new URL(subscription.endpoint).hostname.endsWith(".push.apple.com") : false;
}

async function send(registration: ServiceWorkerRegistration): Promise<void> {
  try {
    const times = await waitingTimes();
    const known = await registration.pushManager?.getSubscription();
    if (!registration.pushManager || (times.length === 0 && !known)) return;
    const { endpoint } = await subscribe(registration.pushManager, known ?? null);
    const now = Date.now();
    const waits = times.slice(0, 60).map(([time, end]) => [time - now, end - now]);
    const answer = await ask(ADDRESS, { method: "PUT", body: JSON.stringify({ endpoint, waits }) });
    if (!answer.ok) throw new Error(`The server answers ${answer.status}`);
  } catch (error) {
    logDebug(`Notices come late while the app is closed: ${error}`);
    if (!navigator.onLine) addEventListener("online", () => planWakeUps(registration), { once: true });
  }
}

async function subscribe(push: PushManager, known: PushSubscription | null): Promise<PushSubscription> {
  const answer = await ask(`${ADDRESS}/key`);
  if (!answer.ok) throw new Error(`The server answers ${answer.status}`);
  const key = await answer.text();
  if (known && keyText(known.options.applicationServerKey) === key) return known;
  await known?.unsubscribe();
  // Without a network it would never answer.
  return withTimeout(push.subscribe({ userVisibleOnly: true, applicationServerKey: key }), 10_000);
}

function keyText(key: ArrayBuffer | null): string {
  return btoa(String.fromCharCode(...new Uint8Array(key ?? new ArrayBuffer(0))))
    .replaceAll("+", "-")
    .replaceAll("/", "_")
    .replaceAll("=", "");
}

function ask(address: string, init: RequestInit = {}): Promise<Response> {
  const headers = { "Content-Type": "application/json" };
  return fetch(address, { ...init, headers, signal: AbortSignal.timeout(10_000) });
}
