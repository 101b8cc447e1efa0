import type { TextKey } from "@/text/textKeys";
import { translate } from "@/text/texts";

export type ReadStatus = "NOT_STARTED" | "READING" | "PAUSE" | "DONE" | "GIVE_UP";

const LABELS = new Map<string, TextKey>([
  ["NOT_STARTED", "books.readStatus.notYet"],
  ["READING", "books.readStatus.ing"],
  ["DONE", "books.readStatus.done"],
  ["PAUSE", "books.readStatus.pause"],
  ["GIVE_UP", "books.readStatus.giveUp"],
]);

/** A text that is no status is shown as it is. */
export function readStatusLabel(status: string): string {
  const key = LABELS.get(status);
  return key ? translate(key) : status;
}

/** Finished, or given up. */
export function isEnded(status: ReadStatus): boolean {
  return status === "DONE" || status === "GIVE_UP";
}

/** Going on, or paused. */
export function isOpen(status: ReadStatus): boolean {
  return status === "READING" || status === "PAUSE";
}
