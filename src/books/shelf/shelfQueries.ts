/*
 * Turns the reader's settings into the filter and sort key of each list. The functions keep
 * nothing, so callers run them again with the current settings. `sortedQuery` then replaces the
 * key by a real sort for loading, while `useBookList` reads the key itself to choose the look.
 */
import type { SettingsModel } from "@/model/settings/SettingsModel";
import type { BookQuery } from "./BookQuery";

/** Which books each list of the shelf has: for its page, and for whoever shows or counts them elsewhere. */
export const shelfQueries = {
  // Flipping the wishlist switch changes the filter but not the sort, so `BookListLoader` reloads;
  // a new order makes it restart.
  all: (settings) => ({
    wishlistMode: settings.includeWishlistInAllBooks ? "all" : "excludeWishlist",
    sortKey: settings.allBooksSortType,
  }),
  reading: (settings) => ({ statuses: ["READING"], sortKey: settings.ingBooksSortType }),
  notStarted: (settings) => ({
    statuses: ["NOT_STARTED"],
    wishlistMode: settings.includeWishlistInNotStartedBooks ? "all" : "excludeWishlist",
    sortKey: settings.notStartedBooksSortType,
  }),
  paused: (settings) => ({ statuses: ["PAUSE"], sortKey: settings.pausedBooksSortType }),
  done: (settings) => ({ statuses: ["DONE"], sortKey: settings.achievementSortType }),
  givenUp: (settings) => ({
    statuses: ["GIVE_UP"],
    includeDoneBooks: settings.includeDoneBooksInGiveUpBooks,
    sortKey: settings.giveUpBooksSortType,
  }),
  purchased: (settings) => ({ purchasedOnly: true, sortKey: settings.purchasedBooksSortType }),
  // Needs no settings, as this list has a fixed order.
  wishlist: () => ({ wishlistMode: "wishlistOnly", sortKey: "updatedDESC" }),
} satisfies Record<string, (settings: SettingsModel) => BookQuery>;
