let isWanted = false;
let lock: WakeLockSentinel | undefined;
let lastStep: Promise<void> = Promise.resolve();

/** Keeps the screen on, or lets it sleep again. Does nothing on a device that can't. */
export async function setWakeLock(on: boolean): Promise<void> {
  isWanted = on;
  if (on) document.addEventListener("visibilitychange", holdAgain);
  else document.removeEventListener("visibilitychange", holdAgain);
  await nextStep();
}

/** The browser drops the lock whenever the page is hidden. */
function holdAgain(): void {
  // It may refuse, on a low battery for one: the screen then sleeps as always.
  nextStep().catch(() => {});
}

/** One after the other: two locks at once, and one of them would never be released. */
function nextStep(): Promise<void> {
  const step = lastStep.then(follow);
  lastStep = step.catch(() => {});
  return step;
}

async function follow(): Promise<void> {
  const isHeld = lock !== undefined && !lock.released;
  if (!isWanted) await lock?.release();
  else if (!isHeld && !document.hidden) lock = await navigator.wakeLock?.request("screen");
}
