let restart = () => {};

/** For who keeps the root of the screen: says how the app starts anew. */
export function provideRestart(run: () => void): void {
  restart = run;
}

/**
 * Starts the app anew from within, as after a restore: every page, timer and database is closed, and the splash comes
 * again, over new repositories and state holders.
 */
export function restartApp(): void {
  restart();
}
