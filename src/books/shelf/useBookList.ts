/*
 * Joins the loader of a list with the reader's settings into what a page has to draw. The loader
 * works out its own query for the books, while the query made here serves the look and the search
 * page. Settings are read on each render, so layout and look follow them at once.
 */
import { faMagnifyingGlass, faSliders } from "@fortawesome/free-solid-svg-icons";
import { useCallback } from "react";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { pushPage } from "@/ui/navigation/navigator";
import type { ActionItem } from "@/ui/page/ActionButtons";
import { useSame } from "@/ui/useSame";
import { useViewModel } from "@/ui/useViewModel";
import { BookListLoader } from "./BookListLoader";
import type { BookListVariant } from "./BookListVariant";
import { openListDisplaySettings } from "./ListDisplaySettingsSheet";
import { lookOfOrder } from "./lookOfOrder";

/** A list of the shelf as the reader has set it: what its `BookItemsView` needs, and what belongs into the page's frame. */
export function useBookList(list: BookListVariant) {
  const settings = useSettings();
  const [{ entries, count, status, turn }, books] = useViewModel(() => new BookListLoader(list.query));
  const onNearEnd = useCallback(() => void books.loadMore(), [books]);
  const { options } = list;
  const query = list.query(settings);
  // The look of the order is spread last and wins over the list's own. A key such as
  // "purchasePriceDESC" turns on `showsPurchasePrice` and sets the other two flags to false.
  const look = useSame({ ...list.look?.(settings), ...lookOfOrder(query.sortKey) });
  const layout = options ? settings[options.layout] : "grid";

  const search: ActionItem = {
    icon: faMagnifyingGlass,
    label: translate("books.search.open"),
    // Search takes over the filter, layout and look of this render, so it covers the same books as
    // the list.
    onTap: () => pushPage("book_search", { list: query, layout, look }),
  };
  const display: ActionItem | undefined = options && {
    icon: faSliders,
    label: translate(options.title),
    onTap: () => openListDisplaySettings(options),
  };
  // `isEmpty` waits for the status "loaded", so a list that is still loading or has failed is not
  // presented as having no books.
  return {
    ofItems: { layout, books: entries, look, onNearEnd, turn },
    count,
    isEmpty: status === "loaded" && entries.length === 0,
    hasFailed: status === "failed",
    reload: () => books.reload(),
    search,
    display,
  };
}
