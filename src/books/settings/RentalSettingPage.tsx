/*
 * Holds the settings for borrowed books: a switch for returning overdue ones automatically, and
 * below it one switch for each day on which a reminder can come. All values are read from
 * useSettings, so a switch shows the setting and keeps no state itself. The first switch writes
 * through storeSetting, the reminders through setUnsaved. Once notifications are allowed,
 * BooksToReturnBloc is refreshed.
 */
import { faCalendarCheck } from "@fortawesome/free-regular-svg-icons";
import { locate } from "@/platform/locator";
import { BooksToReturnBloc } from "@/state/BooksToReturnBloc";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import type { TextKeyIn } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { SwitchTile } from "@/ui/choices/SwitchTile";
import { TitledSection } from "@/ui/headers/TitledSection";
import { AppDivider } from "@/ui/layout/AppDivider";
import { NotificationPermission } from "@/ui/notifications/NotificationPermission";
import { SettingsPage } from "@/ui/settings/SettingsPage";
import { storeSetting } from "@/ui/settings/storeSetting";

declare module "@/ui/navigation/screens" {
  interface Screens {
    books_to_be_returned_notification_setting: object;
  }
}

/**
 * Each pair joins the key of a text to the setting that its switch turns on and off. `as const`
 * keeps both as literal types; as mere strings they would fit neither text() nor the lookup in the
 * settings.
 */
const days = [
  ["d-day", "notiBooksToReturnDDay"],
  ["d-1", "notiBooksToReturnD1"],
  ["d-3", "notiBooksToReturnD3"],
] as const;

/** What becomes of borrowed books that are due. */
export default function RentalSettingPage() {
  const settings = useSettings();
  // Takes only keys below this prefix, so a day without a text fails to compile.
  const text = (key: TextKeyIn<"notificationSettings.booksToReturn">) =>
    translate(`notificationSettings.booksToReturn.${key}`);
  // In the list of days a divider comes before each row but the first, which makes two for three
  // days and none at the edges.
  return (
    <SettingsPage
      title={translate("bookSettings.rentalSettings.title")}
      subtitle={translate("bookSettings.rentalSettings.subtitle")}
    >
      <SwitchTile
        title={text("autoReturn")}
        description={text("autoReturnSubtitle")}
        value={settings.autoReturnOverdueRentals}
        onIcon={faCalendarCheck}
        offIcon={faCalendarCheck}
        onToggle={(isOn) => storeSetting("autoReturnOverdueRentals", isOn)}
      />
      <TitledSection title={text("sectionTitle")}>
        <NotificationPermission onAllowed={() => locate(BooksToReturnBloc).refresh()} />
        {days.map(([name, setting], index) => (
          <div key={name}>
            {index > 0 && <AppDivider color="var(--line)" startIndent={16} endIndent={16} />}
            <SwitchTile
              title={text(name)}
              value={settings[setting]}
              onToggle={(isOn) => locate(SettingsBloc).setUnsaved(setting, isOn)}
            />
          </div>
        ))}
      </TitledSection>
    </SettingsPage>
  );
}
