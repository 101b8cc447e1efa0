import { type ReactNode, useCallback } from "react";
import type { TextKey } from "@/text/textKeys";
import { translate, translateCount } from "@/text/texts";
import { FilledButton } from "@/ui/buttons/FilledButton";
import type { ActionItem } from "@/ui/page/ActionButtons";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { AssetIcon } from "@/ui/pictures/AssetIcon";
import { LoadFailedView } from "@/ui/placeholders/LoadFailedView";
import { useSame } from "@/ui/useSame";
import { showAddBookMenu } from "../add/showAddBookMenu";
import { BookItemsView } from "../items/BookItemsView";
import { useBookSelection } from "../selection/useBookSelection";
import type { BookListVariant } from "./BookListVariant";
import { BookSortSelector } from "./BookSortSelector";
import styles from "./BooksListScreen.module.css";
import { useBookList } from "./useBookList";

interface BooksListScreenProps {
  list: BookListVariant;
  title: ReactNode;
  /** Names the number of books; "books.countN" when not given. */
  countText?: TextKey;
  /** Says that there are none; "books.countEmpty" when not given. */
  emptyText?: TextKey;
  /** Stands above the order. */
  header?: ReactNode;
  /** Speaks of the books, and stands there only with them. */
  notice?: ReactNode;
  /** What else can be done with the whole list. */
  actions?: readonly ActionItem[];
  /** Stands in the place of the button of the list's options, which it has to offer then. */
  menu?: ActionItem;
}

/** The page of every list of the shelf. */
export function BooksListScreen(props: BooksListScreenProps) {
  const { list, title, header, notice, actions = [], menu } = props;
  const { countText = "books.countN", emptyText = "books.countEmpty" } = props;
  const books = useBookList(list);
  const selection = useBookSelection(list.tasks);
  const addTarget = useSame(list.addTarget);
  const add = useCallback(() => void showAddBookMenu(addTarget), [addTarget]);
  const { count, isEmpty } = books;
  // A blank keeps the place of the line until the number is known.
  const number = count === null ? "\u00a0" : translateCount(countText, count);
  const subtitle = isEmpty ? translateCount(emptyText, 0) : number;
  const last = menu ?? books.display;
  return (
    <AppScaffold
      title={title}
      subtitle={subtitle}
      actions={[books.search, ...actions, ...(last ? [last] : [])]}
      {...selection.ofFrame}
      isWide
      gap={16}
    >
      {header}
      {!isEmpty && notice}
      {list.sort && !isEmpty && <BookSortSelector className={styles.sort} sort={list.sort} />}
      {isEmpty ? (
        <div className={styles.empty}>
          <AssetIcon className={styles.picture} path="images/undraw_void_-3-ggu.svg" size={270} />
          {addTarget && <FilledButton label={translate("books.add")} onTap={add} />}
        </div>
      ) : (
        <BookItemsView {...books.ofItems} {...selection.ofItems} onAdd={addTarget && add} />
      )}
      {books.hasFailed && <LoadFailedView onRetry={books.reload} />}
    </AppScaffold>
  );
}
