let lastTime = 0;

/** A name that no other call has given: several within one millisecond, or after the clock was set back, go on from the last. */
export function uniqueFileName(prefix: string, extension: string): string {
  lastTime = Math.max(Date.now(), lastTime + 1);
  return `${prefix}_${lastTime}.${extension}`;
}
