/** A whole number between two others, both included. */
export function randomIntInRange(from: number, to: number): number {
  return from + Math.floor(Math.random() * (to - from + 1));
}
