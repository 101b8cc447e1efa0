/*
 * Splits the question for notification permission in two. offerNotifications checks whether asking
 * makes sense and sends an event, and askForPermission puts the question and starts what depends
 * on it. They share NotificationRequestRepo, which tells whether a question is due and is pushed
 * back with each one asked.
 */
import { locate } from "@/platform/locator";
import { NotificationService } from "@/platform/NotificationService";
import { BooksToReturnBloc } from "@/state/BooksToReturnBloc";
import { AppEventBus } from "@/state/eventBuses";
import { ReminderBloc } from "@/state/ReminderBloc";
import { SettingsBloc } from "@/state/SettingsBloc";
import { CountBooksUseCase } from "@/storage/books/CountBooksUseCase";
import { NotificationRequestRepo } from "@/storage/RequestTimingRepo";
import { translate } from "@/text/texts";
import { askForNotifications } from "@/ui/notifications/askForNotifications";

declare module "@/state/eventBuses" {
  interface AppEvents {
    /** The reader wants to be reminded, but the app may not show him anything yet. */
    notificationPermission: object;
  }
}

const DAYS_UNTIL_NEXT = 10;

/** Answers whether there is something to ask. */
export async function offerNotifications(): Promise<boolean> {
  // "default" means the reader has neither granted nor denied permission yet; after either answer
  // there is nothing to ask.
  if (!locate(SettingsBloc).settings.notiReminder || NotificationService.permission !== "default")
    return false;
  if ((await locate(CountBooksUseCase).call({ statuses: ["READING"] })) === 0) return false;
  if (!(await locate(NotificationRequestRepo).isDue())) return false;
  locate(AppEventBus).send({ type: "notificationPermission" });
  return true;
}

export async function askForPermission(): Promise<void> {
  // Postponed before the question appears, so the ten days count whatever the answer is.
  await locate(NotificationRequestRepo).postpone(DAYS_UNTIL_NEXT);
  const message = `${translate("permission.notification.message")}\n${translate("permission.notification.subMessage")}`;
  if (!(await askForNotifications(message))) return;
  await Promise.all([locate(ReminderBloc).plan(), locate(BooksToReturnBloc).refresh()]);
}
