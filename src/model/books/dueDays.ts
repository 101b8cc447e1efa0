import { dayNumber } from "../calendarDays";
import type { BookEntry } from "./BookEntry";

/** The borrowed books that have to go back on the same day. */
export interface DueDayGroup {
  /** Local midnight. */
  day: Date;
  books: readonly BookEntry[];
}

/** Borrowed books by the day on which they are due, the first one first. */
export function groupByDueDay(books: readonly BookEntry[]): DueDayGroup[] {
  const groups = new Map<number, { day: Date; books: BookEntry[] }>();
  for (const book of books) {
    const day = book.value.nearestDueRental()?.dueDate();
    if (!day) continue;
    const group = groups.get(dayNumber(day)) ?? { day, books: [] };
    group.books.push(book);
    groups.set(dayNumber(day), group);
  }
  return [...groups.values()].sort((a, b) => a.day.getTime() - b.day.getTime());
}
