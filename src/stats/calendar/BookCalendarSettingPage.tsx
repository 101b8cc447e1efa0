/*
 * Lets the reader set the rule and the look of the book calendar. Each control reads its value
 * from the shared settings and writes a change through the settings holder, whereupon the page is
 * drawn again; no choice is kept here. The steps of a reading that count appear as a further
 * choice while the calendar goes by logged dates.
 */
import type { CSSProperties } from "react";
import {
  CALENDAR_LOGGED_DATE_KINDS,
  type CalendarBooksOnOneDate,
  type CalendarDayOrder,
  type CalendarLoggedDateKind,
  type CalendarWhenToShow,
} from "@/model/settings/settingsOptions";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import type { TextKey } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { CheckSwitchRow } from "@/ui/choices/CheckSwitchRow";
import { OptionTileList } from "@/ui/choices/OptionTileList";
import { SegmentSelector } from "@/ui/choices/SegmentSelector";
import { SwitchTile } from "@/ui/choices/SwitchTile";
import { showMessageDialog } from "@/ui/dialogs/dialogs";
import { TitledSection } from "@/ui/headers/TitledSection";
import { SettingsPage } from "@/ui/settings/SettingsPage";
import { WeekdayNames } from "@/ui/strips/WeekdayNames";
import styles from "./BookCalendarSettingPage.module.css";

declare module "@/ui/navigation/screens" {
  interface Screens {
    /**
     * The page is opened without arguments.
     */
    book_calendar_setting: object;
  }
}

/**
 * The place in each of these lists is the place of the option on the screen, and the index that
 * comes back from a selector is looked up in the same list. So the order can be changed here
 * alone.
 */
const WHEN: readonly CalendarWhenToShow[] = ["endDate", "startToEndDate", "loggedDate"];
/**
 * These values also end the text keys of their options, as do those of WHEN, so a new one needs a
 * text too.
 */
const LAYOUTS: readonly CalendarBooksOnOneDate[] = ["grid", "stack", "gridAndStack"];
const ORDERS: readonly CalendarDayOrder[] = ["mondayFirst", "sundayFirst"];

/**
 * The settings that are simply on or off. A row reads and writes by the same key, so it cannot
 * show one setting and change another.
 */
type Switch = "calendarShowStars" | "calendarShowVerticalBorder" | "calendarShowStatusBadge";

/** What the book calendar shows, and how. */
export default function BookCalendarSettingPage() {
  const settings = useSettings();
  // For writing only; the values that are drawn come from useSettings, which redraws the page on a
  // change.
  const bloc = locate(SettingsBloc);
  const row = (title: TextKey, setting: Switch) => (
    <SwitchTile
      title={translate(title)}
      value={settings[setting]}
      onToggle={(isOn) => bloc.setUnsaved(setting, isOn)}
    />
  );
  // Each title is used twice, as the heading of its section and as the label of the selector in
  // it.
  const whenTitle = translate("bookCalendarSettings.whenToShow.title");
  const layoutTitle = translate("bookCalendarSettings.booksOnOneDate.title");
  const orderTitle = translate("bookCalendarSettings.orderOfDays");
  return (
    <SettingsPage
      title={translate("bookCalendarSettings.title")}
      subtitle={translate("bookCalendarSettings.subtitle")}
    >
      {row("bookCalendarSettings.showStars", "calendarShowStars")}
      {row("bookCalendarSettings.showVerticalBorder", "calendarShowVerticalBorder")}
      {row("bookCalendarSettings.showStatusBadge", "calendarShowStatusBadge")}
      <TitledSection title={whenTitle} padding={16}>
        <OptionTileList
          label={whenTitle}
          options={WHEN.map((when) => translate(`bookCalendarSettings.whenToShow.${when}`))}
          selectedIndex={WHEN.indexOf(settings.calendarWhenToShow)}
          onSelect={(index) => bloc.setUnsaved("calendarWhenToShow", WHEN[index]!)}
        />
        {settings.calendarWhenToShow === "loggedDate" && <LoggedDateKinds />}
      </TitledSection>
      <TitledSection title={layoutTitle} padding={16}>
        <SegmentSelector
          label={layoutTitle}
          options={LAYOUTS.map((layout) => translate(`bookCalendarSettings.booksOnOneDate.${layout}`))}
          selectedIndex={LAYOUTS.indexOf(settings.calendarBooksOnOneDate)}
          onSelect={(index) => bloc.setUnsaved("calendarBooksOnOneDate", LAYOUTS[index]!)}
        />
      </TitledSection>
      <TitledSection title={orderTitle} padding={16}>
        <OptionTileList
          label={orderTitle}
          options={ORDERS.map((order) => <WeekdayNames key={order} order={order} />)}
          selectedIndex={ORDERS.indexOf(settings.calendarDayOrder)}
          onSelect={(index) => bloc.setUnsaved("calendarDayOrder", ORDERS[index]!)}
        />
      </TitledSection>
    </SettingsPage>
  );
}

/** Which steps of a reading count. At least one has to. */
function LoggedDateKinds() {
  const { calendarWhenToShowLoggedDetail: chosen } = useSettings();

  // Gives whether the change was taken, so that the row can learn of a refusal.
  function toggle(kind: CalendarLoggedDateKind, isOn: boolean): boolean {
    // Goes through the full list of kinds rather than adding to the chosen ones, so the result
    // keeps one fixed order, whatever order the reader taps in, and holds no kind twice.
    const kinds = CALENDAR_LOGGED_DATE_KINDS.filter((each) => (each === kind ? isOn : chosen.includes(each)));
    // Reached when the last chosen kind is turned off. The refusal comes before anything is
    // written, so the setting keeps that kind.
    if (kinds.length === 0) {
      showMessageDialog(translate("errorAtLeastOne"));
      return false;
    }
    locate(SettingsBloc).setUnsaved("calendarWhenToShowLoggedDetail", kinds);
    return true;
  }

  return (
    <div className={styles.kinds}>
      {CALENDAR_LOGGED_DATE_KINDS.map((kind, index) => (
        <div key={kind} style={{ "--turn": index } as CSSProperties}>
          <CheckSwitchRow
            title={translate(`bookCalendarSettings.whenToShow.loggedDateDetail.${kind}`)}
            value={chosen.includes(kind)}
            onToggle={(isOn) => toggle(kind, isOn)}
          />
        </div>
      ))}
    </div>
  );
}
