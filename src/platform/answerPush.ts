import { showDueNotices } from "./plannedNotices";
import { isWakingCounted } from "./wakeUps";

const NOTHING = "nothing";

/** For the service worker, when the server has woken it. */
export async function answerPush(registration: ServiceWorkerRegistration): Promise<void> {
  const { hasShown } = await showDueNotices(registration);
  // The open app was quicker, or no longer wants what was planned.
  if (!hasShown && (await isWakingCounted(registration))) await showNothing(registration);
}

/** Something that is gone at once. */
async function showNothing(registration: ServiceWorkerRegistration): Promise<void> {
  await registration.showNotification("Verolind", { tag: NOTHING, silent: true });
  // The system may list it only a moment later.
  for (let tries = 0; tries < 50; tries++) {
    const shown = await registration.getNotifications({ tag: NOTHING });
    for (const each of shown) each.close();
    if (shown.length > 0) return;
    await new Promise((resolve) => setTimeout(resolve, 100));
  }
}
