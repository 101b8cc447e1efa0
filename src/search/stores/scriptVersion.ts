/** The number in the first line of a parser script: of two copies, the higher one is newer. */
export function scriptVersion(script: string): number {
  return Number(/^\/\/ Version (\d+)/.exec(script)?.[1] ?? 0);
}
