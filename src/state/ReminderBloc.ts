/*
 * Plans the daily reminder anew whenever something it depends on may have changed: its settings,
 * the day, the permission or the language. Each of these leads to `plan`, which builds the whole
 * list of dates from the current settings and hands it to `NotificationService` under the name
 * "reminder".
 */
import { buildReminderDates, reminderId } from "@/model/settings/reminders";
import { listenVisibility } from "@/platform/appVisibility";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { NotificationService } from "@/platform/NotificationService";
import { engineOfTexts, translate } from "@/text/texts";
import { SettingsBloc } from "./SettingsBloc";
import { ViewModel } from "./ViewModel";

/**
 * Names as stored, which is how `SettingsBloc` tells of changes; `plan` reads the same two as
 * `notiReminder` and `notiReminderTs`.
 */
const SETTINGS = ["noti_reminder", "noti_reminder_ts"];

/** Keeps the reader's daily reminder planned for the days to come. */
export class ReminderBloc extends ViewModel<object> {
  constructor(private readonly settings = locate(SettingsBloc)) {
    super({});
  }

  override start(): void {
    // One constant for all listeners, since `off` must get the same function that `on` got.
    const plan = () => void this.plan();
    this.own(this.settings.stream.listen(({ keys }) => SETTINGS.some((key) => keys.includes(key)) && plan()));
    // Another day may have begun, and the reader may have allowed notifications.
    this.own(listenVisibility((isVisible) => isVisible && plan()));
    // The notices are written already.
    engineOfTexts.on("languageChanged", plan);
    this.own(() => engineOfTexts.off("languageChanged", plan));
    plan();
  }

  async plan(): Promise<void> {
    const { notiReminder, notiReminderTs } = this.settings.settings;
    // With the reminder turned off the list is empty, but it is still handed over.
    const dates = notiReminder ? buildReminderDates(new Date(notiReminderTs), new Date()) : [];
    const text = { title: translate("noti.reminder.title"), body: translate("noti.reminder.message") };
    await NotificationService.plan(
      "reminder",
      dates.map((date) => ({ ...text, id: reminderId(date), time: date.getTime() })),
    ).catch((error) => logError("The reminders can't be planned", error));
  }
}
