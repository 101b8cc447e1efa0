/*
 * Joins a search field, the filter row and the results around one BookSearch. Typed text goes to
 * its `typed`, a chosen filter to its `filter`, and both restart the loader that SearchResults
 * watches. The arguments decide where to search, how books look and what a tap does. More books
 * are loaded as the reader nears the end of the list.
 */
import { useCallback } from "react";
import type { BookEntry } from "@/model/books/BookEntry";
import type { BooksLayout } from "@/model/settings/settingsOptions";
import { translate } from "@/text/texts";
import { SearchField } from "@/ui/fields/SearchField";
import type { RouteHandle } from "@/ui/navigation/RouteStack";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { usePage } from "@/ui/navigation/useRoute";
import { LargeTitleScaffold } from "@/ui/page/LargeTitleScaffold";
import { SearchResults } from "@/ui/search/SearchResults";
import { useViewModel } from "@/ui/useViewModel";
import type { BookItemLook } from "../items/BookItemLook";
import { BookItemsView } from "../items/BookItemsView";
import type { BookQuery } from "../shelf/BookQuery";
import { BookFilterRow } from "./BookFilterRow";
import { BookSearch } from "./BookSearch";

declare module "@/ui/navigation/screens" {
  interface Screens {
    book_search: {
      args: {
        /** Where to search, and in which order the books come. */
        list: BookQuery;
        /**
         * Handed on to the view of the books; the search itself doesn't depend on it.
         */
        layout: BooksLayout;
        look?: BookItemLook;
        /** Has the book that the reader taps, in place of opening it. */
        onPick?: (book: BookEntry, searchPage: RouteHandle<undefined>) => void;
      };
    };
  }
}

/** Finds books of a list by their title, their people, their publisher and their tags. */
export default function BookSearchPage({ list, layout, look, onPick }: ScreenArgs<"book_search">) {
  // Passed to onPick along with the book, so that whoever asked for a book has a hold on this page
  // as well.
  const page = usePage<"book_search">();
  // `filter` is the current state and makes the row render anew, whereas `search` is the view
  // model that takes the commands. It begins with the list's own statuses, if it has any.
  const [filter, search] = useViewModel(() => new BookSearch(list));
  // Keeps its identity between renders, as does `pick`, so the view of the books isn't handed a
  // new function with every change of the filter.
  const loadMore = useCallback(() => void search.books.loadMore(), [search]);
  // Exists even without onPick, since hooks can't be conditional. That is why the view below gets
  // it only when onPick is given; otherwise a tap would do nothing instead of opening the book.
  const pick = useCallback((book: BookEntry) => onPick?.(book, page), [onPick, page]);
  return (
    <LargeTitleScaffold
      title={translate("books.search.title")}
      search={
        <SearchField
          hint={translate("books.search.hint")}
          autoFocus
          onChange={search.typed.type}
          onSubmit={search.typed.find}
        />
      }
    >
      <BookFilterRow filter={filter} onChange={(choice) => search.filter(choice)} />
      <SearchResults found={search.books} countText="books.count" emptyReason={search.emptyReason}>
        {({ entries, turn }) => (
          <BookItemsView
            layout={layout}
            books={entries}
            look={look}
            onTap={onPick && pick}
            onNearEnd={loadMore}
            turn={turn}
          />
        )}
      </SearchResults>
    </LargeTitleScaffold>
  );
}
