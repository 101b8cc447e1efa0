const SECOND = 1_000;
const HOUR = 3_600 * SECOND;
const DELAYS = [
  10 * SECOND,
  30 * SECOND,
  60 * SECOND,
  180 * SECOND,
  HOUR,
  3 * HOUR,
  6 * HOUR,
  12 * HOUR,
  24 * HOUR,
];

/** How long a change rests that was refused so often. */
export function backoffFor(attempts: number): number {
  return DELAYS[Math.min(attempts, DELAYS.length) - 1] ?? 0;
}

/** How long to wait for a server that did not answer so often in a row: it may be back any time. */
export function reconnectDelay(failures: number): number {
  return backoffFor(Math.min(failures, 4));
}
