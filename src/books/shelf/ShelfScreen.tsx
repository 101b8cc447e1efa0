import { faMagnifyingGlass, faSliders } from "@fortawesome/free-solid-svg-icons";
import { useCallback } from "react";
import { storeSetting } from "@/settings/storeSetting";
import { useSettings } from "@/state/useSettings";
import { doneBookSortKeys } from "@/storage/books/BookSort";
import { translate, translateCount } from "@/text/texts";
import { SettingsSection } from "@/ui/headers/SettingsSection";
import { pushPage } from "@/ui/navigation/navigator";
import { AssetIcon } from "@/ui/pictures/AssetIcon";
import { LoadFailedView } from "@/ui/placeholders/LoadFailedView";
import { useSame } from "@/ui/useSame";
import { useViewModel } from "@/ui/useViewModel";
import { BookItemsView } from "../items/BookItemsView";
import { BookListLoader } from "./BookListLoader";
import type { DisplayOptions } from "./BookListVariant";
import { BookSortSelector } from "./BookSortSelector";
import { openListDisplaySettings } from "./ListDisplaySettingsSheet";
import { lookOfOrder } from "./lookOfOrder";
import styles from "./ShelfScreen.module.css";
import { shelfQueries } from "./shelfQueries";

const options: DisplayOptions = {
  title: "achievement.setting.title",
  layout: "achievementBooksLayout",
  switches: [{ setting: "showStarsInAchievement", text: "showStars" }],
};

/** The books that the reader has finished. */
export default function ShelfScreen() {
  const settings = useSettings();
  const [{ entries, count, status, turn }, books] = useViewModel(() => new BookListLoader(shelfQueries.done));
  const loadMore = useCallback(() => void books.loadMore(), [books]);
  const { achievementSortType: sortKey, achievementBooksLayout: layout } = settings;
  const look = useSame({ showsStars: settings.showStarsInAchievement, ...lookOfOrder(sortKey) });

  const search = {
    icon: faMagnifyingGlass,
    label: translate("books.search.open"),
    onTap: () => pushPage("book_search", { list: shelfQueries.done(settings), layout, look }),
  };
  const display = {
    icon: faSliders,
    label: translate(options.title),
    onTap: () => openListDisplaySettings(options),
  };
  return (
    <div className={styles.shelf}>
      <SettingsSection
        title={translate("achievement.title")}
        message={messageOf(count)}
        actions={count === null ? [] : [display, search]}
      >
        {count !== null && count > 0 && (
          <BookSortSelector
            className={styles.sort}
            keys={doneBookSortKeys}
            selected={sortKey}
            onSelect={(key) => storeSetting("achievementSortType", key)}
          />
        )}
      </SettingsSection>
      {status === "loaded" && entries.length === 0 && (
        <div className={styles.empty}>
          <AssetIcon className={styles.picture} path="images/undraw_bookshelves_xekd.svg" size={270} />
        </div>
      )}
      <BookItemsView layout={layout} books={entries} look={look} onNearEnd={loadMore} turn={turn} />
      {status === "failed" && <LoadFailedView onRetry={() => books.reload()} />}
    </div>
  );
}

function messageOf(count: number | null): string {
  if (count === null) return "";
  return count === 0 ? translate("achievement.message.zero") : translateCount("achievement.message", count);
}
