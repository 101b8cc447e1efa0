import { listenVisibility } from "./appVisibility";
import { logError } from "./log";

const CHECK_EVERY_MS = 60 * 60 * 1000;

/** Keeps the app on the device, so that it opens without a network. A new version waits for the next start. */
export async function keepAppOffline(): Promise<void> {
  if (!import.meta.env.PROD || !("serviceWorker" in navigator)) return;
  // The first visit shows the app before it fetches the rest of it.
  if (document.readyState !== "complete") await new Promise((loaded) => addEventListener("load", loaded));
  try {
    const registration = await navigator.serviceWorker.register("/service-worker.js", {
      updateViaCache: "none",
    });
    checkOnReturn(registration);
  } catch (error) {
    logError("The app could not be kept for use without a network.", error);
  }
}

/** The browser looks for a new version only when a page is opened, and some stay open for weeks. */
function checkOnReturn(registration: ServiceWorkerRegistration): void {
  let checkedAt = Date.now();
  listenVisibility((isVisible) => {
    if (!isVisible || Date.now() - checkedAt < CHECK_EVERY_MS) return;
    checkedAt = Date.now();
    // Without a network there is nothing to find, and the next return tries again.
    registration.update().catch(() => {});
  });
}

/** Whether the server has gone over to another version: parts of this one that were never fetched can't be had any more. */
export async function isReplacedOnServer(): Promise<boolean> {
  const { src } = document.querySelector<HTMLScriptElement>("script[type=module]")!;
  const answer = await fetch("/", { cache: "no-store" }).catch(() => null);
  return answer?.ok === true && !(await answer.text()).includes(new URL(src).pathname);
}

/** Opens the app as the server has it now. Fails without a network, and then nothing is lost. */
export async function openNewestVersion(): Promise<void> {
  const registration = await navigator.serviceWorker?.getRegistration();
  await registration?.update();
  await registration?.unregister();
  location.reload();
}
