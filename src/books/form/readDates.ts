import { isEnded } from "@/model/books/ReadStatus";
import type { ReadStatusFormState } from "./ReadStatusFormState";

export type ReadDates = Pick<ReadStatusFormState, "start" | "end" | "pause">;

/** Gives a reading another date. Nothing happens before its start: the other dates move along. */
export function withReadDate(
  { start, end, pause }: ReadDates,
  name: keyof ReadDates,
  date: Date | null,
): ReadDates {
  const dates = { start, end, pause, [name]: date };
  if (!date) return dates;
  if (name !== "start") return { ...dates, start: start && start > date ? date : start };
  return { start: date, end: end && end < date ? date : end, pause: pause && pause < date ? date : pause };
}

export function missesReadDate({ status, start, end, pause }: ReadStatusFormState): boolean {
  return !start || (isEnded(status) && !end) || (status === "PAUSE" && !pause);
}
