/*
 * Shows the books with the status "DONE" below a heading that tells their number. `useBookList`
 * turns the list's description into loaded books, a look and two actions, and the component only
 * places them. Unlike `BooksListScreen` it brings no scaffold and no selection, so search and
 * display settings sit in the section's heading.
 */
import { doneBookSortKeys } from "@/storage/books/BookSort";
import { translate, translateCount } from "@/text/texts";
import { SettingsSection } from "@/ui/headers/SettingsSection";
import { AssetIcon } from "@/ui/pictures/AssetIcon";
import { LoadFailedView } from "@/ui/placeholders/LoadFailedView";
import { BookItemsView } from "../items/BookItemsView";
import type { BookListVariant } from "./BookListVariant";
import { BookSortSelector } from "./BookSortSelector";
import styles from "./ShelfScreen.module.css";
import { shelfQueries } from "./shelfQueries";
import { useBookList } from "./useBookList";

/**
 * `satisfies` checks the shape but keeps `sort` known as present. Annotated as `BookListVariant`
 * it would be optional, and `BookSortSelector` below does not accept undefined.
 */
const finishedBooks = {
  query: shelfQueries.done,
  sort: { keys: doneBookSortKeys, setting: "achievementSortType" },
  options: {
    title: "achievement.setting.title",
    layout: "achievementBooksLayout",
    switches: [{ setting: "showStarsInAchievement", text: "showStars" }],
  },
  look: (settings) => ({ showsStars: settings.showStarsInAchievement }),
} satisfies BookListVariant;

/** The books that the reader has finished. */
export default function ShelfScreen() {
  const books = useBookList(finishedBooks);
  // The type of `display` allows undefined for lists without options, hence the check below
  // although this list has them.
  const { count, search, display } = books;
  return (
    <div className={styles.shelf}>
      <SettingsSection
        title={translate("achievement.title")}
        message={messageOf(count)}
        actions={count === null || !display ? [] : [display, search]}
      >
        {count !== null && count > 0 && (
          <BookSortSelector className={styles.sort} sort={finishedBooks.sort} />
        )}
      </SettingsSection>
      {books.isEmpty && (
        <div className={styles.empty}>
          <AssetIcon className={styles.picture} path="images/undraw_bookshelves_xekd.svg" size={270} />
        </div>
      )}
      <BookItemsView {...books.ofItems} />
      {books.hasFailed && <LoadFailedView onRetry={books.reload} />}
    </div>
  );
}

/**
 * An unknown number gives no text rather than the message for zero, which would be shown too early
 * while the count is loading.
 */
function messageOf(count: number | null): string {
  if (count === null) return "";
  return count === 0 ? translate("achievement.message.zero") : translateCount("achievement.message", count);
}
