/*
 * Shows the date format, the time format and the hour at which a day starts, each with its present
 * value written out as an example. A tap opens a list picker whose result goes to storeSetting.
 * The start of the day takes more steps, since the streak caches are computed anew after it
 * changes. The helpers that write the subtitles also write the options in the pickers, so both
 * read alike.
 */
import { faCalendarDays, faClock, faMoon } from "@fortawesome/free-solid-svg-icons";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { CalcStreakCachesUseCase } from "@/storage/books/CalcStreakCachesUseCase";
import { datePatterns, formatUserDate, localizedDateFormat, timePattern } from "@/text/dates";
import { translate } from "@/text/texts";
import { SettingsTile } from "@/ui/choices/SettingsTile";
import { showConfirmDialog, showLoadingWhile } from "@/ui/dialogs/dialogs";
import { TitledSection } from "@/ui/headers/TitledSection";
import { showSnackMessage } from "@/ui/messages/showSnackMessage";
import { storeSetting } from "@/ui/settings/storeSetting";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";

/** How dates and times are written everywhere, and when a reading day begins. */
export function DateTimeSection() {
  const { dateFormat, timeFormat24, dayStartHour } = useSettings();
  return (
    <TitledSection isCard title={translate("dateAndTime.title")}>
      <SettingsTile
        title={translate("dateFormatSettings.title")}
        subtitle={formatUserDate(new Date(), dateFormat)}
        icon={faCalendarDays}
        onTap={chooseDateFormat}
      />
      <SettingsTile
        title={translate("timeFormatSettings.title")}
        subtitle={timeFormatText(timeFormat24 || hasOnly24Hours())}
        icon={faClock}
        onTap={hasOnly24Hours() ? undefined : chooseTimeFormat}
      />
      <SettingsTile
        title={translate("dayStartHourSettings.title")}
        subtitle={hourText(dayStartHour, timeFormat24)}
        icon={faMoon}
        onTap={chooseDayStart}
      />
    </TitledSection>
  );
}

async function chooseDateFormat(): Promise<void> {
  // A day that can't be taken for a month.
  const write = (format: string) => formatUserDate(new Date(2024, 0, 25), format);
  // Runs parallel to datePatterns, so an index in one is valid in the other. If the texts were A,
  // B, A, the filter would keep the first two options; a stored third pattern writes A, indexOf
  // gives 0, and the first pattern is marked as selected.
  const texts = datePatterns.map(write);
  const options = datePatterns.map((value, index) => ({ value, title: texts[index]! }));
  const { dateFormat } = locate(SettingsBloc).settings;
  const chosen = await showListPickerSheet({
    title: translate("dateFormatSettings.title"),
    // Some come out the same, as the language has it.
    options: options.filter(({ title }, index) => texts.indexOf(title) === index),
    selected: datePatterns[texts.indexOf(write(dateFormat))],
  });
  // Dismissing the sheet gives no pattern and stores nothing.
  if (chosen) await storeSetting("dateFormat", chosen);
}

/** Some languages know no other way. */
function hasOnly24Hours(): boolean {
  // The hour must be after noon for the two forms to differ: 17:14 against something like 5:14 PM.
  // If both come out equal, the language has no 12-hour form, and the tile loses its tap.
  const write = (has24Hours: boolean) =>
    localizedDateFormat(timePattern(has24Hours))(new Date(2024, 0, 25, 17, 14));
  return write(false) === write(true);
}

function timeFormatText(has24Hours: boolean): string {
  return translate(has24Hours ? "timeFormatSettings.24hour" : "timeFormatSettings.12hour");
}

async function chooseTimeFormat(): Promise<void> {
  const chosen = await showListPickerSheet({
    title: translate("timeFormatSettings.title"),
    options: [false, true].map((value) => ({ value, title: timeFormatText(value) })),
    selected: locate(SettingsBloc).settings.timeFormat24,
  });
  // Compared with undefined because false is a real choice here, the 12-hour form.
  if (chosen !== undefined) await storeSetting("timeFormat24", chosen);
}

function hourText(hour: number, has24Hours: boolean): string {
  // Hour 0 gets a word of its own; 1 to 6 are written as times, such as 05:00 for 5.
  if (hour === 0) return translate("dayStartHourSettings.midnight");
  return localizedDateFormat(timePattern(has24Hours))(new Date(2024, 0, 25, hour));
}

async function chooseDayStart(): Promise<void> {
  const { dayStartHour, timeFormat24 } = locate(SettingsBloc).settings;
  const hour = await showListPickerSheet({
    title: translate("dayStartHourSettings.title"),
    options: [0, 1, 2, 3, 4, 5, 6].map((value) => ({ value, title: hourText(value, timeFormat24) })),
    selected: dayStartHour,
  });
  // 0 stands for midnight and is a valid choice, so a plain truth test would drop it. An unchanged
  // hour ends here too, which spares the confirmation and the recalculation.
  if (hour === undefined || hour === dayStartHour) return;
  const answer = await showConfirmDialog({
    title: translate("dayStartHourSettings.confirmTitle"),
    message: translate("dayStartHourSettings.confirmDesc"),
  });
  if (answer !== "ok") return;
  // The hour is stored first because the recalculation is not handed one. If storing fails, the
  // caches stay untouched.
  if (!(await storeSetting("dayStartHour", hour))) return;
  // Each book has its days anew.
  const isDone = await showLoadingWhile(() => locate(CalcStreakCachesUseCase).call());
  if (isDone) showSnackMessage(translate("dayStartHourSettings.success"));
}
