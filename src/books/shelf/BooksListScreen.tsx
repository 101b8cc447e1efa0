import { faMagnifyingGlass, faSliders } from "@fortawesome/free-solid-svg-icons";
import { type ReactNode, useCallback } from "react";
import { storeSetting } from "@/settings/storeSetting";
import { useSettings } from "@/state/useSettings";
import { translate, translateCount } from "@/text/texts";
import { FilledButton } from "@/ui/buttons/FilledButton";
import { pushPage } from "@/ui/navigation/navigator";
import type { ActionItem } from "@/ui/page/ActionButtons";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { AssetIcon } from "@/ui/pictures/AssetIcon";
import { LoadFailedView } from "@/ui/placeholders/LoadFailedView";
import { useSame } from "@/ui/useSame";
import { useViewModel } from "@/ui/useViewModel";
import { showAddBookMenu } from "../add/showAddBookMenu";
import { BookItemsView } from "../items/BookItemsView";
import { useBookSelection } from "../selection/useBookSelection";
import { BookListLoader } from "./BookListLoader";
import type { BookListVariant } from "./BookListVariant";
import { BookSortSelector } from "./BookSortSelector";
import styles from "./BooksListScreen.module.css";
import { openListDisplaySettings } from "./ListDisplaySettingsSheet";
import { lookOfOrder } from "./lookOfOrder";

interface BooksListScreenProps {
  list: BookListVariant;
  title: ReactNode;
  /** Names the number of books; "books.countN" when not given. */
  countText?: string;
  /** Stands above the order. */
  header?: ReactNode;
  /** What else can be done with the whole list. */
  actions?: readonly ActionItem[];
  /** Stands in the place of the button of the list's options, which it has to offer then. */
  menu?: ActionItem;
}

/** The page of every list of the shelf. */
export function BooksListScreen(props: BooksListScreenProps) {
  const { list, title, countText = "books.countN", header, actions = [], menu } = props;
  const settings = useSettings();
  const [{ entries, count, status, turn }, books] = useViewModel(() => new BookListLoader(list.query));
  const selection = useBookSelection(list.tasks);
  const { sort, options } = list;
  const { sortKey } = list.query(settings);
  const look = useSame({ ...list.look?.(settings), ...lookOfOrder(sortKey) });
  const addTarget = useSame(list.addTarget);
  const add = useCallback(() => void showAddBookMenu(addTarget), [addTarget]);
  const loadMore = useCallback(() => void books.loadMore(), [books]);
  const isEmpty = status === "loaded" && entries.length === 0;
  // A blank keeps the place of the line until the number is known.
  const number = count === null ? "\u00a0" : translateCount(countText, count);
  const subtitle = isEmpty ? translate("books.countEmpty") : number;
  const layout = options ? settings[options.layout] : "grid";

  const search: ActionItem = {
    icon: faMagnifyingGlass,
    label: translate("books.search.open"),
    onTap: () => pushPage("book_search", { list: list.query(settings), layout, look }),
  };
  const display = options && {
    icon: faSliders,
    label: translate(options.title),
    onTap: () => openListDisplaySettings(options),
  };
  const last = menu ?? display;
  return (
    <AppScaffold
      title={title}
      subtitle={subtitle}
      actions={[search, ...actions, ...(last ? [last] : [])]}
      {...selection.ofFrame}
      isWide
      gap={16}
    >
      {header}
      {sort && !isEmpty && (
        <BookSortSelector
          className={styles.sort}
          keys={sort.keys}
          selected={sortKey}
          onSelect={(key) => storeSetting(sort.setting, key)}
        />
      )}
      {isEmpty ? (
        <div className={styles.empty}>
          <AssetIcon className={styles.picture} path="images/undraw_void_-3-ggu.svg" size={270} />
          {addTarget && <FilledButton label={translate("books.new.title")} onTap={add} />}
        </div>
      ) : (
        <BookItemsView
          layout={layout}
          books={entries}
          look={look}
          {...selection.ofItems}
          onAdd={addTarget && add}
          onNearEnd={loadMore}
          turn={turn}
        />
      )}
      {status === "failed" && <LoadFailedView onRetry={() => books.reload()} />}
    </AppScaffold>
  );
}
