import { logError } from "./log";

let isWanted = false;
let lock: WakeLockSentinel | undefined;
let lastStep: Promise<void> = Promise.resolve();

/** Keeps the screen on, or lets it sleep again. Does nothing on a device that can't. */
export async function setWakeLock(on: boolean): Promise<void> {
  isWanted = on;
  // The browser drops the lock whenever the page is hidden.
  if (on) document.addEventListener("visibilitychange", nextStep);
  else document.removeEventListener("visibilitychange", nextStep);
  await nextStep();
}

export function disableWakeLock(): Promise<void> {
  return setWakeLock(false);
}

/** One after the other: two locks at once, and one of them would never be released. */
function nextStep(): Promise<void> {
  // A device may refuse, on a low battery for one. The screen then sleeps as always, and a page that closes goes on.
  lastStep = lastStep
    .then(follow)
    .catch((error) => logError("The screen can't be kept on, or let go", error));
  return lastStep;
}

async function follow(): Promise<void> {
  const isHeld = lock !== undefined && !lock.released;
  if (!isWanted) await lock?.release();
  else if (!isHeld && !document.hidden) lock = await navigator.wakeLock?.request("screen");
}
