/*
 * Shows one month of the book calendar with a row to change the month and buttons for the settings
 * and for saving a picture. The view model owns the month and its days; choosing a month goes to
 * it, and the new state comes back into the grid.
 */
import { faDownload, faSliders } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import { pushPage } from "@/ui/navigation/navigator";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { MonthNavigator } from "@/ui/rows/MonthNavigator";
import { useViewModel } from "@/ui/useViewModel";
import { BookCalendarGrid } from "./BookCalendarGrid";
import styles from "./BookCalendarPage.module.css";
import { BookCalendarViewModel } from "./BookCalendarViewModel";
import { shareCalendar } from "./shareCalendar";

/**
 * Merges this page's arguments into the shared table of screens, from which ScreenArgs below takes
 * its type.
 */
declare module "@/ui/navigation/screens" {
  interface Screens {
    /** Opens at the present month when none is given. */
    book_calendar: { args: { month?: Date } };
  }
}

/** The reader's months, with the covers of what was read on each day. */
export default function BookCalendarPage({ month: opened }: ScreenArgs<"book_calendar">) {
  // Month and days come from one state, so the picture is made from the same days that the grid
  // shows.
  const [{ month, days }, calendar] = useViewModel(() => new BookCalendarViewModel(opened));
  return (
    <AppScaffold
      title={translate("bookCalendar.title")}
      subtitle={translate("bookCalendar.subtitle")}
      actions={[
        {
          icon: faSliders,
          label: translate("bookCalendarSettings.title"),
          onTap: () => void pushPage("book_calendar_setting"),
        },
        { icon: faDownload, label: translate("share.save"), onTap: () => shareCalendar({ month, days }) },
      ]}
      gap={24}
      isWide
    >
      <div className={styles.month}>
        <MonthNavigator month={month} onChange={(chosen) => calendar.showMonth(chosen)} />
      </div>
      <div className={styles.days}>
        <BookCalendarGrid days={days} />
      </div>
    </AppScaffold>
  );
}
