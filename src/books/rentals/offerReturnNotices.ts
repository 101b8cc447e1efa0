import { addDays } from "@/model/calendarDays";
import { locate } from "@/platform/locator";
import { NotificationService } from "@/platform/NotificationService";
import { BooksToReturnBloc } from "@/state/BooksToReturnBloc";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { translate } from "@/text/texts";
import { askForNotifications } from "@/ui/notifications/askForNotifications";

/** When the reader may be asked again. */
const NEXT_TIME = "noti_permission_request_ts";

/** Offers to remind the reader of what he has borrowed. Whoever does not want it is left in peace for some days. */
export async function offerReturnNotices(): Promise<void> {
  const preferences = locate(PreferencesRepo);
  const nextTime = (await preferences.getInt(NEXT_TIME)) ?? 0;
  if (NotificationService.permission !== "default" || Date.now() < nextTime) return;
  await preferences.setInt(NEXT_TIME, addDays(new Date(), 10).getTime());
  const isAllowed = await askForNotifications(translate("permission.notification.message"));
  if (isAllowed) await locate(BooksToReturnBloc).refresh();
}
