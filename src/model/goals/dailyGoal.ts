import type { BookEntry } from "../books/BookEntry";
import type { BookType } from "../books/BookType";
import { booksReadInRange } from "../books/readingPeriods";
import { addDays } from "../calendarDays";
import { greatestBy } from "../greatestBy";
import type { KeyedRecord } from "../KeyedRecord";
import { isFinishedOn, secondsOfDay } from "../stats/dailyBookStats";
import { progressGainOfDay, progressToPages } from "../stats/dayProgress";
import { formatDayKey, readingDayEnd, readingDayRange } from "../stats/readingDays";
import { sumOf } from "../stats/readingTallies";
import type { GoalModel } from "./GoalModel";
import { goalPeriodStart } from "./goalPeriodStart";

export type GoalEntry = KeyedRecord<string, GoalModel>;

/**
 * The goal that rules a reading day: the last that began on it or before. Dates are compared, so that it rules the same
 * days when these begin at another hour.
 */
export function dailyGoalOn(goals: readonly GoalEntry[], day: Date): GoalEntry | null {
  const date = formatDayKey(day);
  const begun = goals.filter(({ value }) => value.period === "daily" && startDate(value) <= date);
  return greatestBy(begun, ({ value }) => value.start);
}

/** Empty, and so before all dates, for the first goal: it rules the past, too. */
function startDate({ start }: GoalModel): string {
  return start > 0 ? formatDayKey(new Date(start)) : "";
}

export function beganOn({ value }: GoalEntry, day: Date): boolean {
  return startDate(value) === formatDayKey(day);
}

/** The last moment of a goal that another one follows on the day of a time. */
export function dailyGoalEndOf(time: Date): Date {
  return readingDayEnd(addDays(goalPeriodStart("daily", time), -1));
}

export function goalStoreKey({ period, start }: GoalModel): string {
  return `${period}_${start}`;
}

/**
 * How far a day came toward its goal, for the ring of the day. Here the books decide what is counted, and who went back
 * has read less: a day's page tells it by its readings. Both count each reading in its own unit, so that the past stays as it
 * was when the book gets another one.
 */
export function goalRatioOfDay(
  { value: { goal, condition } }: GoalEntry,
  books: readonly BookEntry[],
  day: Date,
  bookTypes: readonly BookType[],
): number {
  const counted = booksReadInRange(books, readingDayRange(day)).filter(({ book }) =>
    bookTypes.includes(book.value.bookType),
  );
  const amount = sumOf(counted, ({ book: { value: book }, reads }) => {
    if (condition === "bookCount") return Number(book.reads.some((read) => isFinishedOn(read, day)));
    if (condition === "time") return sumOf(reads, (read) => secondsOfDay(read, day));
    return sumOf(reads, (read) => {
      const gain = progressGainOfDay(read, day);
      if (condition === "percent") return read.totalPage > 0 ? (gain / read.totalPage) * 100 : 0;
      return Math.sign(gain) * progressToPages(read, Math.abs(gain));
    });
  });
  return goal > 0 ? amount / goal : 0;
}
