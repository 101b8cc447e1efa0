/** A notice that is to come at its time, whether the app is open then or not. */
export interface PlannedNotice {
  /** A later notice with the same number takes the place of this one. */
  id: number;
  title: string;
  body?: string;
  time: number;
}

export type NoticeType = "booksToReturn" | "reminder" | "timer";

/** What is planned, one list for each type. The service worker reads it, too. */
const STORE = "planned-notices";

/** Takes the place of what was planned for this type before. */
export function storePlan(type: NoticeType, notices: readonly PlannedNotice[]): Promise<void> {
  return inTurn((store) => store.put(`/${type}`, new Response(JSON.stringify(notices))));
}

/** Whether a notice was to come and nobody was there to show it. */
export async function hasMissedNotice(type: NoticeType): Promise<boolean> {
  return inTurn(async (store) => (await readPlan(store, `/${type}`)).some(isDue));
}

/**
 * Shows what is due and still counts, of each type the latest alone: what earlier ones said is no longer true. Answers whether
 * there was something, and with the time of the next one.
 */
export function showDueNotices(
  registration: ServiceWorkerRegistration,
): Promise<{ hasShown: boolean; next: number | undefined }> {
  return inTurn(async (store) => {
    const times: number[] = [];
    let hasShown = false;
    for (const request of await store.keys()) {
      const plan = await readPlan(store, request);
      const waiting = plan.filter((notice) => !isDue(notice));
      times.push(...waiting.map(({ time }) => time));
      const latest = plan
        .filter(isDue)
        .sort((a, b) => a.time - b.time)
        .at(-1);
      if (!latest || endOf(latest) < Date.now()) continue;
      await showNotice(registration, latest);
      hasShown = true;
      await store.put(request, new Response(JSON.stringify(waiting)));
    }
    return { hasShown, next: times.length > 0 ? Math.min(...times) : undefined };
  });
}

/** When the notices of all types are to come, and until when they count; the next one first. */
export function waitingTimes(): Promise<[time: number, end: number][]> {
  return inTurn(async (store) => {
    const plans = await Promise.all((await store.keys()).map((type) => readPlan(store, type)));
    return plans
      .flat()
      .filter((notice) => !isDue(notice))
      .sort((a, b) => a.time - b.time)
      .map((notice) => [notice.time, endOf(notice)]);
  });
}

function showNotice(
  registration: ServiceWorkerRegistration,
  { id, title, body }: Omit<PlannedNotice, "time">,
): Promise<void> {
  return registration.showNotification(title, { body, tag: String(id), icon: "/icon.png" });
}

const isDue = ({ time }: PlannedNotice) => time <= Date.now();

const HOUR = 60 * 60 * 1000;

/** What is due today is so all day long; what comes just before midnight may still come after it. */
const endOf = ({ time }: PlannedNotice) => Math.max(new Date(time).setHours(24, 0, 0, 0), time + HOUR);

async function readPlan(store: Cache, address: RequestInfo): Promise<PlannedNotice[]> {
  return (await store.match(address))?.json() ?? [];
}

/** The page and the service worker take turns, so that each notice is shown once. */
function inTurn<T>(work: (store: Cache) => Promise<T>): Promise<T> {
  return navigator.locks.request(STORE, async () => work(await caches.open(STORE)));
}
