/*
 * Describes the settings as one table, in which an entry ties a property name to its stored key
 * and to the way its value is read and written. Small helpers build the entries for plain texts,
 * lists, numbers and truths; settings that depend on other keys or on older stored forms take
 * their reader from settingsRules. Readers get the whole map along with the key, which lets one
 * setting look at another. The value type at the end is derived from the table, so a new entry
 * extends it without a second declaration. The table holds defaults and conversions, not the
 * current values.
 */
import type { DatePattern } from "@/text/dates";
import { BOOK_TYPES, type BookType } from "../books/BookType";
import type { PageType } from "../books/PageType";
import {
  type JsonMap,
  readInteger,
  readIntegers,
  readMap,
  readRecords,
  readText,
  readTextOrNull,
  readTexts,
  readTruth,
} from "../JsonMap";
import { NoteFontModel } from "../notes/NoteFontModel";
import { NoteParagraphModel } from "../notes/NoteParagraphModel";
import {
  BOOK_ADD_METHODS,
  type BookAddMethod,
  type BooksLayout,
  type CalendarBooksOnOneDate,
  type CalendarDayOrder,
  type DeleteModalType,
  type ImageRefetchStatus,
  NOTE_ADD_METHODS,
  type NoteAddMethod,
  type OcrCameraType,
  type PageInputMethod,
  type ReadingProgressDisplayMethod,
  type ReadingSpeedFormat,
  type SingleSelectUiStyle,
  type StreakType,
} from "./settingsOptions";
import {
  readBookInfoOrder,
  readCalendarWhenToShow,
  readIsNameFirst,
  readLoggedDateKinds,
  readReminderTime,
  readSearchBookType,
  readSearchLanguage,
  readTheme,
} from "./settingsRules";
import { CustomThemeColorsModel, ThemeModel } from "./ThemeModel";

/** One setting: the key under which it is stored, and how its value is read from the stored map and written to it. */
export interface SettingsField<T> {
  /**
   * Records already stored use this name, so changing it leaves their value unread and the default
   * takes its place. It must not contain a dot: settingsChanges splits a path such as
   * "note_font.size" at the dots and would look for a nested map.
   */
  key: string;
  /**
   * Takes the whole stored map and not the bare value, because some readers consult a second key:
   * readIsNameFirst looks at "language", and readLoggedDateKinds at "calendar_when_to_show". The
   * key is handed in, so that an entry spells it once and one reader function can serve several
   * entries.
   */
  read: (map: JsonMap, key: string) => T;
  /**
   * Gives the stored form of the value alone, without its key. The result is unknown because that
   * form may differ from T: the rows of book_info_order are a list in memory but one text joined
   * with commas in the record, which readBookInfoOrder splits again.
   */
  write: (value: T) => unknown;
}

/**
 * T comes from what the reader returns, so a writer that expects another type does not compile.
 * Without a writer the value is passed on unchanged and uncopied: a written list is then the same
 * array that the settings hold, and changing one changes the other. An entry whose stored form
 * differs has to bring its own writer, as theme and custom_themes do.
 */
function field<T>(
  key: string,
  read: SettingsField<T>["read"],
  write: SettingsField<T>["write"] = (value) => value,
): SettingsField<T> {
  // For truth("auto_tag", true) this is the key "auto_tag", a reader that falls back on true, and
  // the writer that passes the value through.
  return { key, read, write };
}

// A text that this version does not know stays as it is: a newer version on another device may have set it.
const text = <T extends string = string>(key: string, orElse: NoInfer<T>) =>
  field(key, (map) => readText(map, key, orElse) as T);
/**
 * For settings in which "not chosen" is a state of its own, so there is no default to pass; a null
 * language, for instance, follows the device. The cast checks nothing at run time: a stored camera
 * type outside OcrCameraType still comes through under that type, so code that branches on it must
 * cope with other texts.
 */
const textOrNull = <T extends string = string>(key: string) =>
  field(key, (map) => readTextOrNull(map, key) as T | null);
/**
 * The default is an empty list unless the entry names one. NoInfer keeps T from being guessed from
 * that default: the element type is written at the call, as in texts<BookAddMethod>, and the
 * default is checked against it. It is readonly so that constant lists such as BOOK_ADD_METHODS
 * can be passed. The elements are not compared with the known choices.
 */
const texts = <T extends string = string>(key: string, orElse: readonly NoInfer<T>[] = []) =>
  field(key, (map) => readTexts(map, key, orElse) as T[]);
/**
 * Supplies a default but enforces no range. Bounds noted at an entry, such as 1 to 5 for
 * note_share_image_size, are therefore up to the code that sets or uses the value. A default may
 * carry a meaning of its own: -1 for note_max_preview_lines falls under "0 or less" and shows the
 * whole text.
 */
const integer = (key: string, orElse: number) => field(key, (map) => readInteger(map, key, orElse));
/**
 * The default is what readers get whose record lacks the key, so turning one round changes the app
 * for them, while those with a stored value keep theirs. A new setting should start with the value
 * that leaves existing behaviour as it was.
 */
const truth = (key: string, orElse: boolean) => field(key, (map) => readTruth(map, key, orElse));

/** Every setting, in the order in which the record writes them. */
export const settingsFields = {
  likedNoteSortType: text("liked_note_sort_type", "CREATED_AT_DESC"),
  memorizeNoteSortType: text("memorize_note_sort_type", "CREATED_AT_DESC"),
  noteFont: field("note_font", (map, key) => NoteFontModel.fromJson(readMap(map, key))),
  noteParagraph: field("note_paragraph", (map, key) => NoteParagraphModel.fromJson(readMap(map, key))),
  /** Empty for none. */
  noteBgId: text("note_bg_id", ""),
  /** Which dates put a book on the calendar. */
  calendarWhenToShow: field("calendar_when_to_show", readCalendarWhenToShow),
  calendarWhenToShowLoggedDetail: field("calendar_when_to_show_logged_detail", readLoggedDateKinds),
  calendarBooksOnOneDate: text<CalendarBooksOnOneDate>("calendar_books_on_one_date", "stack"),
  calendarDayOrder: text<CalendarDayOrder>("calendar_day_order", "mondayFirst"),
  calendarShowStars: truth("calendar_show_stars", true),
  calendarShowVerticalBorder: truth("calendar_show_vertical_border", false),
  calendarShowStatusBadge: truth("calendar_show_status_badge", false),
  bookDoneCongrats: truth("book_done_congrats", true),
  dailyGoalCongrats: truth("daily_goal_congrats", true),
  yearlyGoalCongrats: truth("yearly_goal_congrats", true),
  bookAddMethods: texts<BookAddMethod>("book_add_methods", BOOK_ADD_METHODS),
  noteAddMethods: texts<NoteAddMethod>("note_add_methods", NOTE_ADD_METHODS),
  pageInputMethod: text<PageInputMethod>("page_input_method", "numberPicker"),
  pageTypeForEBook: text<PageType>("page_type_for_e_book", "PERCENT"),
  pageTypeForAudioBook: text<PageType>("page_type_for_audio_book", "PERCENT"),
  showTranslators: truth("show_translators", true),
  showIllustrators: truth("show_illustrators", true),
  showNarrators: truth("show_narrators", true),
  singleSelectUiStyle: text<SingleSelectUiStyle>("single_select_ui_style", "spinner"),
  searchBookLanguage: field("search_book_language", readSearchLanguage),
  searchBookType: field("search_book_type", readSearchBookType),
  defaultBookType: text<BookType>("default_book_type", "paperBook"),
  defaultPageType: text<PageType>("default_page_type", "PAGE"),
  /** The language of a new book; empty for none. */
  defaultLanguage: text("default_language", ""),
  autoTag: truth("auto_tag", true),
  useAdultFilter: truth("use_adult_filter", true),
  searchBookIncludeMyBooks: truth("search_book_include_my_books", true),
  autoReadTimerStart: truth("auto_read_timer_start", true),
  wakeLockOnReadTimer: truth("wake_lock_on_read_timer", false),
  readingSpeedFormat: text<ReadingSpeedFormat>("reading_speed_format", "pagesPerHour"),
  readingProgressDisplayMethod: text<ReadingProgressDisplayMethod>(
    "reading_progress_display_method",
    "withTotalPage",
  ),
  /** 1 to 5. */
  noteShareImageSize: integer("note_share_image_size", 1),
  noteShareShowTitle: truth("note_share_show_title", true),
  noteShareShowAuthor: truth("note_share_show_author", true),
  noteShareShowPage: truth("note_share_show_page", true),
  noteShareShowLogo: truth("note_share_show_logo", true),
  noteShareAutoScale: truth("note_share_auto_scale", true),
  noteViewPercentWithPage: truth("note_view_percent_with_page", false),
  noteViewPercentWithEpisode: truth("note_view_percent_with_episode", false),
  noteViewPercentWithTime: truth("note_view_percent_with_time", false),
  noteViewShowDate: truth("note_view_show_date", true),
  noteCropBeforeOcr: truth("note_crop_before_ocr", true),
  ocrCameraType: textOrNull<OcrCameraType>("ocr_camera_type"),
  /** 0 or less shows the whole text. */
  noteMaxPreviewLines: integer("note_max_preview_lines", -1),
  calendarShareImageSize: integer("calendar_share_image_size", 1),
  calendarShareShowLogo: truth("calendar_share_show_logo", true),
  readSessionResultShareImageSize: integer("read_session_result_share_image_size", 1),
  readSessionResultShareShowLogo: truth("read_session_result_share_show_logo", true),
  includeWishlistInNotStartedBooks: truth("include_wishlist_in_not_started_books", true),
  includeWishlistInAllBooks: truth("include_wishlist_in_all_books", true),
  includeDoneBooksInGiveUpBooks: truth("include_done_books_in_give_up_books", false),
  showStarsInGiveUpBooks: truth("show_stars_in_give_up_books", true),
  showStarsInAchievement: truth("show_stars_in_achievement", true),
  showStarsInAllBooks: truth("show_stars_in_all_books", true),
  showStatusIconInAllBooks: truth("show_status_icon_in_all_books", true),
  deleteModalType: text<DeleteModalType>("delete_modal_type", "withNumber"),
  notiBooksToReturnDDay: truth("noti_books_to_return_d_day", true),
  notiBooksToReturnD1: truth("noti_books_to_return_d_1", true),
  notiBooksToReturnD3: truth("noti_books_to_return_d_3", true),
  notiReminder: truth("noti_reminder", true),
  /** Only its hour and minute count. */
  notiReminderTs: field("noti_reminder_ts", readReminderTime),
  /** Null follows the device. */
  language: textOrNull("language"),
  latestCurrencyCode: textOrNull("latest_currency_code"),
  collectionSortType: text("collection_sort_type", "createdDesc"),
  bookPurchaseLogSortType: text("book_purchase_log_sort_type", "createdAtASC"),
  seriesSortType: text("series_sort_type", "createdDesc"),
  achievementSortType: text("achievement_sort_type", "doneDESC"),
  notStartedBooksSortType: text("not_started_books_sort_type", "updatedDESC"),
  giveUpBooksSortType: text("give_up_books_sort_type", "giveUpDESC"),
  pausedBooksSortType: text("paused_books_sort_type", "updatedDESC"),
  taggedBooksSortType: text("tagged_books_sort_type", "updatedDESC"),
  booksOnCollectionSortType: text("books_on_collection_sort_type", "updatedDESC"),
  booksOnSeriesSortType: text("books_on_series_sort_type", "seriesNumberASC"),
  allBooksSortType: text("all_books_sort_type", "updatedDESC"),
  purchasedBooksSortType: text("purchased_books_sort_type", "purchaseDateDESC"),
  ingBooksSortType: text("ing_books_sort_type", "updatedDESC"),
  refetchedAdultFilteredImages: truth("refetched_adult_filtered_images", false),
  dateFormat: text<DatePattern>("date_format", "yMd"),
  timeFormat24: truth("time_format_24", false),
  /** The hour at which a reading day begins. */
  dayStartHour: integer("day_start_hour", 0),
  autoBackupEnabled: truth("auto_backup_enabled", false),
  autoBackupDurationInHours: integer("auto_backup_duration_in_hours", 24),
  autoBackupMaxCount: integer("auto_backup_max_count", 5),
  backupRequestDurationInDays: integer("backup_request_duration_in_days", 7),
  percentWithDecimalPoints: truth("percent_with_decimal_points", true),
  /** A person's given name stands before the family name. */
  isNameFirst: field("is_name_first", readIsNameFirst),
  dailyStatBookTypes: texts<BookType>("daily_stat_book_types", BOOK_TYPES),
  lastDailyCongratsTs: integer("last_daily_congrats_ts", 0),
  lastYearlyCongratsTs: integer("last_yearly_congrats_ts", 0),
  // Entered before and offered again.
  purchaseFromList: texts("purchase_from_list"),
  rentalFromList: texts("rental_from_list"),
  bookLanguageList: texts("book_language_list"),
  /** Null until one is chosen. */
  theme: field("theme", readTheme, (theme) => theme && ThemeModel.toJson(theme)),
  customThemes: field(
    "custom_themes",
    (map, key) => readRecords(map, key, CustomThemeColorsModel.fromJson),
    (sets) => sets.map(CustomThemeColorsModel.toJson),
  ),
  allBooksLayout: text<BooksLayout>("all_books_layout", "grid"),
  pausedBooksLayout: text<BooksLayout>("paused_books_layout", "grid"),
  giveUpBooksLayout: text<BooksLayout>("give_up_books_layout", "grid"),
  ingBooksLayout: text<BooksLayout>("ing_books_layout", "grid"),
  notStartedBooksLayout: text<BooksLayout>("not_started_books_layout", "grid"),
  collectionBooksLayout: text<BooksLayout>("collection_books_layout", "grid"),
  booksOnSeriesLayout: text<BooksLayout>("books_on_series_layout", "grid"),
  wishlistBooksLayout: text<BooksLayout>("wishlist_books_layout", "grid"),
  purchasedBooksLayout: text<BooksLayout>("purchased_books_layout", "grid"),
  achievementBooksLayout: text<BooksLayout>("achievement_books_layout", "grid"),
  yes24ImageRefetchStatus: text<ImageRefetchStatus>("yes24_image_refetch_status", "notYet"),
  labirintImageRefetchStatus: text<ImageRefetchStatus>("labirint_image_refetch_status", "notYet"),
  readSessionResultShow: truth("read_session_result_show", true),
  streakShow: truth("streak_show", true),
  homeShowRemainTimeInIngBooks: truth("home_show_remain_time_in_ing_books", true),
  bookCollectionsOneLine: truth("book_collections_one_line", true),
  bookTagsOneLine: truth("book_tags_one_line", true),
  /** The years whose review the reader has seen. */
  checkedRewinds: field("checked_rewinds", readIntegers),
  streakType: text<StreakType>("streak_type", "daily"),
  weeklyStreakMinDays: integer("weekly_streak_min_days", 3),
  autoReturnOverdueRentals: truth("auto_return_overdue_rentals", true),
  bookInfoOrder: field("book_info_order", readBookInfoOrder, (rows) => rows.join(",")),
};

/**
 * The values of all settings under their property names, with each type taken from what the
 * entry's reader returns: notiReminderTs is a number, theme is ThemeModel or null. Changing a
 * reader's return type thus changes the setting's type wherever it is used, and the compiler
 * points out the places that no longer fit.
 */
export type SettingsValues = {
  /**
   * The -readonly keeps the properties assignable even if the table itself is declared readonly.
   */
  -readonly [Name in keyof typeof settingsFields]: ReturnType<(typeof settingsFields)[Name]["read"]>;
};
