import type { ScreenTable } from "@/ui/navigation/screens";
import { SplashPage } from "./splash/SplashPage";

const bookLists = () => import("@/books/shelf/bookLists");
const bookForm = () => import("@/books/form/BookFormPage");
const endedReads = () => import("@/books/reading/EndedReadPage");

/** The page of each screen. All but the first are loaded when they are opened, or when the app has time. */
export const screens: ScreenTable = {
  splash: async () => ({ default: SplashPage }),
  how_to_use: () => import("./howToUse/HowToUseScreen"),
  main: () => import("./main/MainPage"),
  book_all_list: async () => ({ default: (await bookLists()).AllBooksList }),
  book_ing_list: async () => ({ default: (await bookLists()).ReadingBooksList }),
  book_not_started_list: async () => ({ default: (await bookLists()).NotStartedBooksList }),
  book_pause_list: async () => ({ default: (await bookLists()).PausedBooksList }),
  book_give_up_list: async () => ({ default: (await bookLists()).GiveUpBooksList }),
  purchased_books: async () => ({ default: (await bookLists()).PurchasedBooksList }),
  wishlist: async () => ({ default: (await bookLists()).WishlistBooksList }),
  tagged_books: () => import("@/books/shelf/TaggedBooksList"),
  book_save_result: async () => ({ default: (await bookLists()).ImportResultBooksList }),
  collection_list: () => import("@/books/collections/CollectionListPage"),
  collection: () => import("@/books/collections/CollectionPage"),
  collection_search: () => import("@/books/collections/CollectionSearchPage"),
  book_collection_select: () => import("@/books/collections/CollectionSelectPage"),
  series_list: () => import("@/books/series/SeriesListPage"),
  series: () => import("@/books/series/SeriesPage"),
  series_search: () => import("@/books/series/SeriesSearchPage"),
  book_tag_edit: () => import("@/books/tags/TagEditPage"),
  book_detail: () => import("@/books/detail/BookDetailPage"),
  BookInfoOrderPage: () => import("@/books/detail/BookInfoOrderPage"),
  book_input_new: async () => ({ default: (await bookForm()).BookAddPage }),
  book_input_edit: async () => ({ default: (await bookForm()).BookEditPage }),
  book_search: () => import("@/search/BookSearchPage"),
  read_again: () => import("@/books/reading/ReadAgainPage"),
  book_read_complete_edit: async () => ({ default: (await endedReads()).ReadDonePage }),
  book_give_up_input: async () => ({ default: (await endedReads()).GiveUpPage }),
  read_timer: () => import("@/timer/ReadTimerPage"),
  read_session_save: () => import("@/timer/session/ReadSessionSavePage"),
  read_session_result: () => import("@/timer/session/ReadSessionResultPage"),
  check_lock_number: () => import("@/settings/lock/CheckLockNumberPage"),
  set_lock_number: () => import("@/settings/lock/SetLockNumberPage"),
  lock_setting: () => import("@/settings/lock/LockSettingPage"),
  read_timer_setting: () => import("@/settings/reading/ReadTimerSettingPage"),
  reading_speed_setting: () => import("@/settings/reading/ReadingSpeedSettingPage"),
  congrats_setting: () => import("@/settings/reading/CongratsSettingPage"),
  language_setting: () => import("@/settings/language/LanguageSettingPage"),
  theme_color_setting: () => import("@/settings/theme/ThemeColorsPage"),
  theme_color_custom: () => import("@/settings/theme/CustomThemeEditPage"),
  "web_view_terms-of-use": () => import("@/ui/page/WebPageScreen"),
  web_view_privacy: () => import("@/ui/page/WebPageScreen"),
  image_cropper_page: () => import("@/ui/crop/ImageCropperPage"),
};
