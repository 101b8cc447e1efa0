import { formatDayKey } from "@/model/stats/readingDays";
import type { TimelineEntry } from "./timelineEntries";

/** Stands before the entries of a date. */
export interface TimelineDateHeader {
  key: string;
  /** The first of them. */
  first: TimelineEntry;
}

export interface TimelineRow {
  key: string;
  entry: TimelineEntry;
  /** No other entry of the same date follows. */
  isLastOfDate: boolean;
}

export function withDateHeaders(entries: readonly TimelineEntry[]): (TimelineDateHeader | TimelineRow)[] {
  const keys = new Set<string>();
  const dates = entries.map(({ time }) => (time < 1 ? "?" : formatDayKey(new Date(time))));
  return entries.flatMap((entry, index) => {
    const key = freeKey(keyOf(entry), keys);
    const row = { key, entry, isLastOfDate: dates[index] !== dates[index + 1] };
    const isFirstOfDate = index === 0 || dates[index] !== dates[index - 1];
    return isFirstOfDate ? [{ key: `date of ${key}`, first: entry }, row] : [row];
  });
}

/** It stays the same while the entry is there. */
function keyOf(entry: TimelineEntry): string {
  if (entry.kind === "session") return `session ${entry.log.time}`;
  return "pause" in entry ? `${entry.kind} ${entry.pause.createdAt}` : entry.kind;
}

/** Imported records can be made at the same time. */
function freeKey(wanted: string, taken: Set<string>): string {
  let key = wanted;
  while (taken.has(key)) key += "'";
  taken.add(key);
  return key;
}
