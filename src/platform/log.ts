const kept: string[] = [];
const MOST_KEPT = 500;

/**
 * Writes one line to the debug log, which only `npm run dev` keeps. The browser's console shows it:
 * `(await import("/src/platform/log.ts")).recentLogLines()`. Give a function when composing the text costs something.
 */
export function logDebug(text: string | (() => string)): void {
  if (!import.meta.env?.DEV) return;
  const line = typeof text === "function" ? text() : text;
  kept.push(line);
  if (kept.length > MOST_KEPT) kept.shift();
}

export function logError(text: string, error?: unknown): void {
  console.error(text, error ?? "");
}

export function recentLogLines(): readonly string[] {
  return kept;
}
