import { translate, translateCount } from "@/text/texts";
import { addDays, daysBetween } from "../calendarDays";

const HOUR = 9;
const MOST = 20;
const OVERDUE_DAYS = 7;

/** What a notice says when the next borrowed book is due in so many days; below 0 it is overdue. */
export function returnNoticeText(daysLeft: number): string {
  if (daysLeft < 0) return translate("noti.booksToReturn.messageOverdue");
  if (daysLeft === 0) return translate("noti.booksToReturn.messageD-0");
  return translateCount("noti.booksToReturn.messageD-N", daysLeft);
}

/** The number of the notice of a day; each day of a year has its own. */
export function returnNoticeId(day: Date): number {
  return (((day.getMonth() + 1) * 100 + day.getDate()) % 1200) + 100;
}

/**
 * What the reader is told of borrowed books from now on, by its time: so many days before each due day, and for a week
 * that a book is overdue. One notice a day is enough; it tells of what is due first.
 */
export function buildBooksToReturnMessages(
  daysBefore: readonly number[],
  dueDays: readonly Date[],
  now = new Date(),
): Map<number, string> {
  const messages = new Map<number, string>();
  const add = (day: Date, text: string, isForFreeDay = false) => {
    const time = new Date(day).setHours(HOUR, 0, 0, 0);
    if (time > now.getTime() && !(isForFreeDay && messages.has(time))) messages.set(time, text);
  };
  for (const days of daysBefore.toSorted((a, b) => b - a)) {
    for (const day of dueDays) add(addDays(day, -days), returnNoticeText(days));
  }
  if (dueDays.some((day) => daysBetween(now, day) < 0)) {
    for (let days = 0; days < OVERDUE_DAYS; days++) add(addDays(now, days), returnNoticeText(-1), true);
  }
  return new Map([...messages].slice(0, MOST));
}
