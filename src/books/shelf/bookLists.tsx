/*
 * Describes the lists of the shelf as data and gives each a small component that passes its
 * description to `BooksListScreen`. A description joins a query from `shelfQueries` with the
 * orders, options, look, tasks and add target that the page and `useBookList` read from it. The
 * setting under `sort` has to be the one from which the query takes its `sortKey`, or a chosen
 * order would be stored without reaching the list. The same holds for switches that change which
 * books are included.
 */
import {
  bookSortKeys,
  doneBookSortKeys,
  giveUpBookSortKeys,
  purchasedBookSortKeys,
} from "@/storage/books/BookSort";
import { translate } from "@/text/texts";
import { RandomDrawCard } from "../draw/RandomDrawCard";
import { deleteTask, removeFromWishlistTask } from "../selection/selectionTasks";
import type { BookListVariant } from "./BookListVariant";
import { BooksListScreen } from "./BooksListScreen";
import { PurchaseSummary } from "./PurchaseSummary";
import { shelfQueries } from "./shelfQueries";

/**
 * These entries merge into the shared `Screens` interface. Plain `object` stands for a screen
 * without arguments, and the `args` of `book_save_result` have to match the props of
 * `ImportResultBooksList`.
 */
declare module "@/ui/navigation/screens" {
  interface Screens {
    book_all_list: object;
    book_ing_list: object;
    book_not_started_list: object;
    book_pause_list: object;
    book_give_up_list: object;
    purchased_books: object;
    wishlist: object;
    /** The books of an import. */
    book_save_result: { args: { bookKeys: readonly string[] } };
  }
}

/**
 * The empty `addTarget` still counts as given, so the reader can add a book here; leaving it out
 * would remove the button.
 */
const allBooks: BookListVariant = {
  query: shelfQueries.all,
  sort: { keys: doneBookSortKeys, setting: "allBooksSortType" },
  options: {
    title: "books.all.setting.title",
    layout: "allBooksLayout",
    switches: [
      { setting: "showStarsInAllBooks", text: "showStars" },
      { setting: "showStatusIconInAllBooks", text: "showStatusIcon" },
      { setting: "includeWishlistInAllBooks", text: "includeWishlist" },
    ],
  },
  // Takes the settings as an argument because `useBookList` calls it on each render, so a flipped
  // switch shows in the items without a new query.
  look: (settings) => ({
    showsStars: settings.showStarsInAllBooks,
    showsStatusIcon: settings.showStatusIconInAllBooks,
  }),
  addTarget: {},
};

/**
 * Has no `addTarget`, so neither the empty page nor the items offer to add a book.
 */
const readingBooks: BookListVariant = {
  query: shelfQueries.reading,
  sort: { keys: bookSortKeys, setting: "ingBooksSortType" },
  options: { title: "books.ing.setting.title", layout: "ingBooksLayout" },
  look: () => ({ statusForReading: "READING", showsProgress: true }),
};

const notStartedBooks: BookListVariant = {
  query: shelfQueries.notStarted,
  sort: { keys: bookSortKeys, setting: "notStartedBooksSortType" },
  options: {
    title: "books.notStarted.setting.title",
    layout: "notStartedBooksLayout",
    switches: [{ setting: "includeWishlistInNotStartedBooks", text: "includeWishlist" }],
  },
  addTarget: {},
};

const pausedBooks: BookListVariant = {
  query: shelfQueries.paused,
  sort: { keys: bookSortKeys, setting: "pausedBooksSortType" },
  options: { title: "books.readPause.setting.title", layout: "pausedBooksLayout" },
  look: () => ({ statusForReading: "PAUSE", showsProgress: true }),
};

/**
 * The text of a switch is a prefix. The first one here leads to
 * "books.giveUp.setting.includeDoneBooks.title" and the same with ".desc", so both texts must
 * exist.
 */
const giveUpBooks: BookListVariant = {
  query: shelfQueries.givenUp,
  sort: { keys: giveUpBookSortKeys, setting: "giveUpBooksSortType" },
  options: {
    title: "books.giveUp.setting.title",
    layout: "giveUpBooksLayout",
    switches: [
      { setting: "includeDoneBooksInGiveUpBooks", text: "books.giveUp.setting.includeDoneBooks" },
      { setting: "showStarsInGiveUpBooks", text: "showStars" },
    ],
  },
  look: (settings) => ({ statusForReading: "GIVE_UP", showsStars: settings.showStarsInGiveUpBooks }),
};

const purchasedBooks: BookListVariant = {
  query: shelfQueries.purchased,
  sort: { keys: purchasedBookSortKeys, setting: "purchasedBooksSortType" },
  options: { title: "books.purchased.setting.title", layout: "purchasedBooksLayout" },
  addTarget: { isPurchase: true },
};

/**
 * Without `sort` the page shows no selector; the order is the fixed one in
 * `shelfQueries.wishlist`. The tasks are named because this list does not offer all that there
 * are.
 */
const wishlistBooks: BookListVariant = {
  query: shelfQueries.wishlist,
  options: { title: "books.wishlist.setting.title", layout: "wishlistBooksLayout" },
  tasks: [deleteTask, removeFromWishlistTask],
  addTarget: { isWish: true },
};

export function AllBooksList() {
  return <BooksListScreen list={allBooks} title={translate("books.all.title")} />;
}

export function ReadingBooksList() {
  return (
    <BooksListScreen list={readingBooks} title={translate("books.ing.title")} countText="books.ing.count" />
  );
}

/**
 * The card is a `notice`, not a `header`, so it goes away when the list turns out to be empty.
 */
export function NotStartedBooksList() {
  return (
    <BooksListScreen
      list={notStartedBooks}
      title={translate("books.notStarted.title")}
      notice={<RandomDrawCard />}
    />
  );
}

export function PausedBooksList() {
  return <BooksListScreen list={pausedBooks} title={translate("books.readPause.list")} />;
}

export function GiveUpBooksList() {
  return <BooksListScreen list={giveUpBooks} title={translate("books.giveUp.title")} />;
}

/**
 * As a `header` the sums stay even when there are no books; `PurchaseSummary` then puts "-" in
 * place of an empty text.
 */
export function PurchasedBooksList() {
  return (
    <BooksListScreen
      list={purchasedBooks}
      title={translate("books.purchased.title")}
      header={<PurchaseSummary />}
    />
  );
}

export function WishlistBooksList() {
  return <BooksListScreen list={wishlistBooks} title={translate("books.wishlist.title")} />;
}

/**
 * The description is built in here because its query needs the keys from the screen's arguments.
 * Having no options, it is shown as a grid and has no button for display settings.
 */
export function ImportResultBooksList({ bookKeys }: { bookKeys: readonly string[] }) {
  const importedBooks: BookListVariant = {
    // `BookListLoader` narrows a request for certain keys to the list's own: with own keys a and
    // b, a request for b and c loads only b.
    query: () => ({ keys: bookKeys, sortKey: "createdDESC" }),
    look: () => ({ showsStatusIcon: true }),
    tasks: [deleteTask],
  };
  return (
    <BooksListScreen
      list={importedBooks}
      title={translate("import.result.title")}
      countText="import.result.subtitle"
    />
  );
}
