/*
 * Draws the card of book settings: a column of rows that lead to pages of their own, and one
 * switch that is settled on the spot. A row names its text key and its target screen, and PageRow
 * does the translating and the navigation, so nothing is loaded or saved here for those pages. The
 * switch takes translated texts instead of keys, because SwitchTile is used directly. A further
 * page needs just another PageRow whose screen opens without arguments.
 */
import {
  faBookOpen,
  faCalendarDays,
  faCirclePlus,
  faGaugeHigh,
  faHourglassHalf,
  faListCheck,
  faMagnifyingGlass,
  faPenToSquare,
  faStopwatch,
  faUserPen,
} from "@fortawesome/free-solid-svg-icons";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { SwitchTile } from "@/ui/choices/SwitchTile";
import { TitledSection } from "@/ui/headers/TitledSection";
import { storeSetting } from "@/ui/settings/storeSetting";
import { PageRow } from "./PageRow";

/** What the reader can set about books and reading. */
export function BookSettingsSection() {
  // The switch holds no state of its own here: its position comes from the settings, and a toggle
  // goes to storeSetting under the same key.
  const { percentWithDecimalPoints } = useSettings();
  return (
    <TitledSection isCard title={translate("bookSettings.title")}>
      <PageRow title="bookSettings.addMethods.title" icon={faCirclePlus} page="book_add_methods_setting" />
      <PageRow
        title="bookSettings.searchAndAdd.title"
        icon={faMagnifyingGlass}
        page="book_search_and_add_setting"
      />
      <PageRow title="books.input.setting.title" icon={faPenToSquare} page="book_input_screen_setting" />
      <PageRow title="bookSettings.readingBooks.title" icon={faBookOpen} page="reading_books_setting" />
      <PageRow title="bookSettings.readTimer.title" icon={faStopwatch} page="read_timer_setting" />
      <PageRow title="readSession.setting.title" icon={faListCheck} page="read_session_setting" />
      <PageRow title="bookSettings.readingSpeed.title" icon={faGaugeHigh} page="reading_speed_setting" />
      <PageRow
        title="bookSettings.authorNameFormat.title"
        icon={faUserPen}
        page="author_name_format_setting"
      />
      <PageRow title="bookCalendarSettings.title" icon={faCalendarDays} page="book_calendar_setting" />
      <PageRow
        title="bookSettings.rentalSettings.title"
        icon={faHourglassHalf}
        page="books_to_be_returned_notification_setting"
      />
      <SwitchTile
        title={translate("bookSettings.percentWithDecimalPoints.title")}
        description={translate("bookSettings.percentWithDecimalPoints.subtitle")}
        value={percentWithDecimalPoints}
        onToggle={(isOn) => storeSetting("percentWithDecimalPoints", isOn)}
      />
    </TitledSection>
  );
}
