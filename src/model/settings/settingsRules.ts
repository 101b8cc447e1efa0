/*
 * Reads the settings that need more than a key and a fixed default. The calendar readers turn an
 * older single choice into today's pair of mode and kinds, while others take their default from
 * the stored language or the device. They leave the map as it is, so older forms have to remain
 * readable.
 */
import { deviceLanguage } from "@/text/deviceLanguage";
import {
  type JsonMap,
  readInteger,
  readMap,
  readText,
  readTextOrNull,
  readTexts,
  readTruth,
} from "../JsonMap";
import {
  BOOK_INFO_ROWS,
  type BookInfoRow,
  CALENDAR_LOGGED_DATE_KINDS,
  type CalendarLoggedDateKind,
  type CalendarWhenToShow,
  SEARCH_LANGUAGES,
  type SearchBookType,
  type SearchLanguage,
} from "./settingsOptions";
import { ThemeModel } from "./ThemeModel";

// How the settings are read that depend on others, or that older versions stored differently.

/** Older versions showed the dates of one kind only, and named the choice after it. */
const OLDER_CALENDAR_CHOICES = new Map<string, CalendarLoggedDateKind>([
  ["notesLoggedDate", "note"],
  ["pageLoggedDate", "page"],
  ["timerLoggedDate", "timer"],
]);

export function readCalendarWhenToShow(map: JsonMap, key: string): CalendarWhenToShow {
  const choice = readText(map, key, "loggedDate");
  return OLDER_CALENDAR_CHOICES.has(choice) ? "loggedDate" : (choice as CalendarWhenToShow);
}

export function readLoggedDateKinds(map: JsonMap, key: string): CalendarLoggedDateKind[] {
  // An older "pageLoggedDate" makes ["page"] the default for the kinds.
  const olderKind = OLDER_CALENDAR_CHOICES.get(map.calendar_when_to_show);
  return readTexts(
    map,
    key,
    olderKind ? [olderKind] : CALENDAR_LOGGED_DATE_KINDS,
  ) as CalendarLoggedDateKind[];
}

function defaultSearchLanguage(language: string | null = null): SearchLanguage {
  // The app's stored language goes before the device's; "pt" is not listed and gives "etc".
  const wanted = language ?? deviceLanguage();
  return SEARCH_LANGUAGES.find((known) => known === wanted) ?? "etc";
}

export function readSearchLanguage(map: JsonMap, key: string): SearchLanguage {
  return (readTextOrNull(map, key) as SearchLanguage | null) ?? defaultSearchLanguage(map.language);
}

export function readSearchBookType(map: JsonMap, key: string): SearchBookType {
  return ["eBook", "koEBook"].includes(readText(map, key)) ? "eBook" : "paperBook";
}

/** The known rows in the reader's order, then those that it lacks. */
function normalizeBookInfoOrder(rows: readonly string[]): BookInfoRow[] {
  const known = rows.filter((row): row is BookInfoRow => BOOK_INFO_ROWS.includes(row as BookInfoRow));
  // A Set keeps the first occurrence, so the reader's order wins: "isbn,foo" becomes isbn and then
  // the other eleven rows.
  return [...new Set([...known, ...BOOK_INFO_ROWS])];
}

export function readBookInfoOrder(map: JsonMap, key: string): BookInfoRow[] {
  return normalizeBookInfoOrder(readText(map, key).split(","));
}

export function readTheme(map: JsonMap, key: string): ThemeModel | null {
  return map[key] ? ThemeModel.fromJson(readMap(map, key)) : null;
}

const FAMILY_NAME_FIRST = ["ja", "zh", "ko", "vi"];

export function readIsNameFirst(map: JsonMap, key: string): boolean {
  // Without a stored language the default is true, whatever the device speaks.
  return readTruth(map, key, !FAMILY_NAME_FIRST.includes(map.language));
}

export function readReminderTime(map: JsonMap, key: string): number {
  // Built in local time, so that it reads as eight o'clock on this device; the day itself does not
  // matter.
  const eightInTheMorning = new Date(2023, 0, 1, 8).getTime();
  return readInteger(map, key, eightInTheMorning);
}
