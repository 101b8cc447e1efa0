import { isJsonMap, type JsonMap } from "../JsonMap";
import { barDay } from "./barDay";
import { formatDayKey, readingDayStart } from "./readingDays";

/**
 * What can happen to a book on a day:
 * - "read": a reading began, went on or ended on this reading day. Streaks count these.
 * - "touched": a reading day in the midst of a long session, or one with a pause; nothing else was logged.
 * - "done": a reading was finished; one for each, at the date under which charts count it.
 * - "bought", "lent": calendar dates.
 */
export type BookDayKind = "read" | "touched" | "done" | "bought" | "lent";

/** `nth` tells apart what happened twice on one day. */
export type BookDay = [kind: BookDayKind, day: string, nth: number];

/** A session that is longer is a clock that was set wrong. */
const MOST_DAYS = 31;
const LAST_TIME = 8_640_000_000_000_000;

/** The days of a stored book. It may hold anything: what is no time is left out. */
export function daysOfBook(book: JsonMap): BookDay[] {
  const read = new Set<string>();
  const touched = new Set<string>();
  const done: BookDay[] = [];
  const dayOf = dayFinder();
  const add = (days: Set<string>, times: readonly number[]) => {
    for (const time of times) if (time > 0) days.add(dayOf(time));
  };

  for (const reading of maps(book.reads)) {
    const end = timeIn(reading, "end");
    add(read, [timeIn(reading, "start"), end]);
    if (end > 0 && reading.status === "DONE") done.push(["done", formatDayKey(barDay(end)), done.length]);
    for (const log of maps(reading.page_log_list)) add(read, [timeIn(log, "created_at")]);
    for (const session of maps(reading.read_timer_list)) {
      add(read, [timeIn(session, "read_started_at"), timeIn(session, "created_at")]);
      add(touched, daysDuring(session));
    }
    for (const pause of maps(reading.read_pause_list)) {
      add(touched, [timeIn(pause, "start"), timeIn(pause, "end")]);
    }
  }
  return [
    ...Array.from(read, (day): BookDay => ["read", day, 0]),
    ...Array.from(touched, (day): BookDay => ["touched", day, 0]).filter(([, day]) => !read.has(day)),
    ...done,
    ...datesOf("bought", book.purchases, "purchased_at"),
    ...datesOf("lent", book.rentals, "rental_at"),
  ];
}

function datesOf(kind: BookDayKind, list: unknown, field: string): BookDay[] {
  const times = maps(list).map((one) => timeIn(one, field));
  const days = new Set(times.filter((time) => time > 0).map((time) => formatDayKey(new Date(time))));
  return Array.from(days, (day) => [kind, day, 0]);
}

/** A moment in each reading day of a session that goes on into another day. */
function daysDuring(session: JsonMap): number[] {
  const start = timeIn(session, "read_started_at");
  const end = start + timeIn(session, "elapsed_sec") * 1000;
  const days: number[] = [];
  if (start === 0) return days;
  for (let day = start; days.length < MOST_DAYS; ) {
    day = readingDayStart(day, { shift: 1 }).getTime();
    if (!(day <= end)) break;
    days.push(day);
  }
  return days;
}

/** The key of a time's reading day. Times that follow each other mostly share it. */
function dayFinder(): (time: number) => string {
  let [from, to, key] = [0, 0, ""];
  return (time) => {
    if (time < from || time >= to) {
      const day = readingDayStart(time);
      from = day.getTime();
      to = readingDayStart(day, { shift: 1 }).getTime();
      key = formatDayKey(day);
    }
    return key;
  };
}

function maps(list: unknown): JsonMap[] {
  return Array.isArray(list) ? list.filter(isJsonMap) : [];
}

function timeIn(map: JsonMap, field: string): number {
  const time: unknown = map[field];
  return typeof time === "number" && time >= 1 && time <= LAST_TIME ? time : 0;
}
