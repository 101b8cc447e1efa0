import type { ReadRecordModel } from "@/model/ReadRecordModel";
import { readingDaysText } from "@/model/readDaysText";
import { formatDayKey } from "@/model/readingDays";
import { dateFormatWithoutYear, formatUserDate } from "@/text/dates";
import type { TimelineEntry } from "./timelineEntries";

export interface TimelineDateHeader {
  key: string;
  date: string;
  /** The day of the reading that it was. */
  text: string;
}

export interface TimelineRow {
  key: string;
  entry: TimelineEntry;
  /** No other entry of the same date follows. */
  isLastOfDate: boolean;
}

/** The entries of a history, with a header before those of each date. */
export function withDateHeaders(
  entries: readonly TimelineEntry[],
  datePattern: string,
): (TimelineDateHeader | TimelineRow)[] {
  const keys = new Set<string>();
  const dates = entries.map(({ time }) => (time < 1 ? "?" : formatDayKey(new Date(time))));
  return entries.flatMap((entry, index) => {
    const key = freeKey(keyOf(entry), keys);
    const row = { key, entry, isLastOfDate: dates[index] !== dates[index + 1] };
    if (index > 0 && dates[index] === dates[index - 1]) return [row];
    return [{ key: `date of ${key}`, ...headerOf(entry.time, entry.reading, datePattern) }, row];
  });
}

function headerOf(time: number, { start, readPauseList }: ReadRecordModel, pattern: string) {
  const isThisYear = new Date(time).getFullYear() === new Date().getFullYear();
  const date = formatUserDate(time, (isThisYear && dateFormatWithoutYear(pattern)) || pattern);
  const dateOf = (moment: number) => (moment < 1 ? null : new Date(moment));
  return { date, text: readingDaysText(dateOf(start), readPauseList, dateOf(time)) };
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
