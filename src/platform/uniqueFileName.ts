let lastTime = 0;

/** A name that no other call has given, also within one millisecond and when the clock is set back. */
export function uniqueFileName(prefix: string, extension: string): string {
  lastTime = Math.max(Date.now(), lastTime + 1);
  return `${prefix}_${lastTime}.${extension}`;
}
