export class TimeoutError extends Error {
  constructor(readonly timeout: number) {
    super(`Operation timed out after ${Math.trunc(timeout / 1000)} seconds`);
    this.name = "TimeoutError";
  }
}

/** Waits no longer than the given milliseconds. The work itself goes on; what comes of it later is ignored. */
export function withTimeout<T>(work: Promise<T>, timeout = 5000): Promise<T> {
  let timer: ReturnType<typeof setTimeout>;
  const tooLate = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new TimeoutError(timeout)), timeout);
  });
  return Promise.race([work, tooLate]).finally(() => clearTimeout(timer));
}
