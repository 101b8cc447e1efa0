import { BOOK_TYPES, type BookType } from "@/model/books/BookType";
import { noteFontsForLanguage } from "@/model/notes/noteFonts";
import type { SettingsModel } from "@/model/settings/SettingsModel";
import type { SearchLanguage } from "@/model/settings/settingsOptions";
import { readingDayKey } from "@/model/stats/readingDays";
import { locate } from "@/platform/locator";
import { currentAppLanguage } from "@/state/appLanguage";
import { SettingsBloc } from "@/state/SettingsBloc";
import { GoalCongratsRepo } from "@/storage/goals/GoalCongratsRepo";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { readOlderPlaces } from "@/storage/upgrades/readOlderPlaces";
import { deviceLanguage } from "@/text/deviceLanguage";

/** What older versions stored as a number. */
const ACHIEVEMENT_SORTS = [
  "doneDESC",
  "doneASC",
  "updatedDESC",
  "updatedASC",
  "createdDESC",
  "createdASC",
  "titleDESC",
  "titleASC",
  "starDESC",
  "starASC",
  "authorDESC",
  "authorASC",
  "pageDESC",
  "pageASC",
];

type Step = (settings: SettingsModel) => void | Promise<void>;

/** Each step with the first version that does not need it. */
const steps: [version: number, step: Step][] = [
  [1, searchInDeviceLanguage("zh")],
  [2, takeAchievementSort],
  [3, searchInDeviceLanguage("ru")],
  [4, searchInDeviceLanguage("ja")],
  [5, takeCongratulationTimes],
  [5, takeOlderPlaces],
  [6, raiseBackupLimits],
  [7, searchInDeviceLanguage("es")],
  [8, searchInDeviceLanguage("de")],
  [9, searchInDeviceLanguage("it")],
  [10, takeReadableNoteFont],
  [11, (settings) => countWithPaperBooks(settings, "hardCover")],
  [12, (settings) => countWithPaperBooks(settings, "pocketBook")],
];

export async function upgradeSettings(version: number): Promise<void> {
  const bloc = locate(SettingsBloc);
  for (const [isNewIn, step] of steps) if (version < isNewIn) await step(bloc.settings);
  await bloc.update();
}

/** The search learned this language: readers whose device speaks it searched in another one until then. */
function searchInDeviceLanguage(language: SearchLanguage): Step {
  return (settings) => {
    if (deviceLanguage() === language) settings.searchBookLanguage = language;
  };
}

/** Notes have a font of the reader's language since then. */
function takeReadableNoteFont(settings: SettingsModel): void {
  const fonts = noteFontsForLanguage(currentAppLanguage());
  if (!fonts.some((font) => font === settings.noteFont.font))
    settings.noteFont = { ...settings.noteFont, font: fonts[0]! };
}

async function takeAchievementSort(settings: SettingsModel): Promise<void> {
  const index = await locate(PreferencesRepo).getInt("achievement_sort");
  settings.achievementSortType = ACHIEVEMENT_SORTS[index ?? 0] ?? settings.achievementSortType;
}

/** Congratulations that were seen today or this year must not come again. */
async function takeCongratulationTimes(settings: SettingsModel): Promise<void> {
  const seen = (await locate(GoalCongratsRepo).find()).map(({ value }) => value);
  const today = readingDayKey(Date.now());
  const daily = seen.find(({ period, millis }) => period === "daily" && readingDayKey(millis) === today);
  const year = new Date().getFullYear();
  const yearly = seen.find(
    ({ period, millis }) => period === "yearly" && new Date(millis).getFullYear() === year,
  );
  if (daily) settings.lastDailyCongratsTs = daily.millis;
  if (yearly) settings.lastYearlyCongratsTs = yearly.millis;
}

/** The shops and lenders that are offered were stores of their own. */
async function takeOlderPlaces(settings: SettingsModel): Promise<void> {
  const [shops, lenders] = await Promise.all([
    readOlderPlaces("purchase_from"),
    readOlderPlaces("rental_from"),
  ]);
  if (shops.length > 0) settings.purchaseFromList = shops;
  if (lenders.length > 0) settings.rentalFromList = lenders;
}

function raiseBackupLimits(settings: SettingsModel): void {
  settings.autoBackupDurationInHours = Math.max(24, settings.autoBackupDurationInHours);
  settings.autoBackupMaxCount = Math.max(5, settings.autoBackupMaxCount);
}

/** The new kind of book was a paper book before, and goes on being counted with them. */
function countWithPaperBooks(settings: SettingsModel, type: BookType): void {
  const counted = settings.dailyStatBookTypes;
  if (!counted.includes("paperBook")) return;
  settings.dailyStatBookTypes = BOOK_TYPES.filter((each) => each === type || counted.includes(each));
}
