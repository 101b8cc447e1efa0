/** Errors that nobody caught. There is no place to send them to yet, so they are logged. Never fails. */
export function recordError(error: unknown, { isFatal = false } = {}): void {
  console.error(isFatal ? "The app can't go on:" : "Nobody caught this:", error);
}

export function installCrashHandlers(): void {
  addEventListener("error", (event) => {
    event.preventDefault();
    recordError(event.error ?? event.message);
  });
  addEventListener("unhandledrejection", (event) => {
    event.preventDefault();
    recordError(event.reason);
  });
}
