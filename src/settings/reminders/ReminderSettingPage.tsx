/*
 * Shows a switch for the daily reminder and a row for its time, both drawn from the shared
 * settings. Changes go to SettingsBloc, while ReminderBloc does the planning once notifications
 * are allowed. That permission can come from two sides: from the question asked in toggle, or from
 * the NotificationPermission element shown while the reminder is on.
 */
import { faBell, faClock } from "@fortawesome/free-regular-svg-icons";
import { locate } from "@/platform/locator";
import { ReminderBloc } from "@/state/ReminderBloc";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { localizedDateFormat, timePattern } from "@/text/dates";
import { translate } from "@/text/texts";
import { SettingsTile } from "@/ui/choices/SettingsTile";
import { SwitchTile } from "@/ui/choices/SwitchTile";
import { askForNotifications } from "@/ui/notifications/askForNotifications";
import { NotificationPermission } from "@/ui/notifications/NotificationPermission";
import { SettingsPage } from "@/ui/settings/SettingsPage";
import { showTimePickerSheet } from "@/ui/sheets/showTimePickerSheet";
import styles from "./ReminderSettingPage.module.css";

declare module "@/ui/navigation/screens" {
  interface Screens {
    reminder_notification_setting: object;
  }
}

/** Whether the app reminds the reader once a day to read, and when. */
export default function ReminderSettingPage() {
  const { notiReminder, notiReminderTs, timeFormat24 } = useSettings();
  const bloc = locate(SettingsBloc);

  async function toggle(isOn: boolean): Promise<void> {
    // The setting changes before permission is asked for, so a refusal leaves the reminder
    // switched on and NotificationPermission on the page, from where plan can still be reached.
    bloc.setUnsaved("notiReminder", isOn);
    if (isOn && (await askForNotifications(translate("permission.notification.message"))))
      await locate(ReminderBloc).plan();
  }

  async function pickTime(): Promise<void> {
    const time = new Date(notiReminderTs);
    const today = new Date();
    // Only the hour and minute of the stored timestamp count. One saved on 3 March at 21:30 opens
    // the picker at 21:30:00.000 of the current day.
    today.setHours(time.getHours(), time.getMinutes(), 0, 0);
    const chosen = await showTimePickerSheet({
      title: translate("notificationSettings.reminder.time"),
      value: today,
      has24Hours: timeFormat24,
    });
    // A sheet that yields no time leaves the stored one as it was.
    if (chosen) bloc.setUnsaved("notiReminderTs", chosen.getTime());
  }

  return (
    <SettingsPage
      title={translate("notificationSettings.reminder.title")}
      subtitle={translate("notificationSettings.reminder.subtitle")}
    >
      {notiReminder && <NotificationPermission onAllowed={() => locate(ReminderBloc).plan()} />}
      <SwitchTile
        title={translate("notificationSettings.reminder.use")}
        value={notiReminder}
        onIcon={faBell}
        offIcon={faBell}
        onToggle={toggle}
      />
      <div className={styles.time} data-shown={notiReminder} inert={!notiReminder}>
        <SettingsTile
          title={translate("notificationSettings.reminder.time")}
          subtitle={localizedDateFormat(timePattern(timeFormat24))(new Date(notiReminderTs))}
          icon={faClock}
          onTap={pickTime}
        />
      </div>
    </SettingsPage>
  );
}
