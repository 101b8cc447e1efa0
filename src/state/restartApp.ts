let restart: (() => Promise<void>) | undefined;

/** For who keeps the root of the screen: says how the app starts anew. */
export function provideRestart(run: () => Promise<void>): void {
  restart = run;
}

/**
 * Starts the app anew from within, as after a restore: every page, timer and database is closed, and the splash comes
 * again, over new repositories and state holders.
 */
export async function restartApp(): Promise<void> {
  await restart?.();
}
