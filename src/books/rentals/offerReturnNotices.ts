import { locate } from "@/platform/locator";
import { NotificationService } from "@/platform/NotificationService";
import { BooksToReturnBloc } from "@/state/BooksToReturnBloc";
import { ReminderBloc } from "@/state/ReminderBloc";
import { NotificationRequestRepo } from "@/storage/RequestTimingRepo";
import { translate } from "@/text/texts";
import { askForNotifications } from "@/ui/notifications/askForNotifications";

const DAYS_UNTIL_NEXT = 10;

/** Offers to remind the reader of what he has borrowed. Whoever does not want it is left in peace for some days. */
export async function offerReturnNotices(): Promise<void> {
  const requests = locate(NotificationRequestRepo);
  if (NotificationService.permission !== "default" || !(await requests.mayAskNow())) return;
  await requests.postpone(DAYS_UNTIL_NEXT);
  const isAllowed = await askForNotifications(translate("permission.notification.message"));
  if (isAllowed) await Promise.all([locate(BooksToReturnBloc).refresh(), locate(ReminderBloc).plan()]);
}
