/*
 * Turns the reader's choice of lead times and the due days into one full plan of notices for the
 * "booksToReturn" group. A missed notice is added under the present time.
 */
import { buildBooksToReturnMessages, returnNoticeId, returnNoticeText } from "@/model/books/returnNotices";
import { daysBetween } from "@/model/calendarDays";
import type { SettingsModel } from "@/model/settings/SettingsModel";
import { NotificationService } from "@/platform/NotificationService";

/** Plans what the reader is told of the borrowed books, and tells at once what he has missed, as it stands today. */
export async function planReturnNotices(dueDays: readonly Date[], settings: SettingsModel): Promise<void> {
  const daysBefore = [
    ...(settings.notiBooksToReturnDDay ? [0] : []),
    ...(settings.notiBooksToReturnD1 ? [1] : []),
    ...(settings.notiBooksToReturnD3 ? [3] : []),
  ];
  // With every lead time off, an empty plan is still handed over.
  if (daysBefore.length === 0) return NotificationService.plan("booksToReturn", []);
  const now = new Date();
  const messages = buildBooksToReturnMessages(daysBefore, dueDays, now);
  // Looks at the first due day alone, so the nearest has to come first. Without one, Infinity
  // exceeds every lead time and nothing is told at once.
  const daysLeft = dueDays[0] ? daysBetween(now, dueDays[0]) : Number.POSITIVE_INFINITY;
  if (daysLeft <= Math.max(...daysBefore) && (await NotificationService.hasMissed("booksToReturn"))) {
    messages.set(now.getTime(), returnNoticeText(daysLeft));
  }
  await NotificationService.plan(
    "booksToReturn",
    [...messages].map(([time, title]) => ({ id: returnNoticeId(new Date(time)), title, time })),
  );
}
