/*
 * Shows the borrowed books for ticking and marks a loan of the ticked ones as returned. The
 * selection holds book keys; on confirming, UpdateBookUseCase runs returnNearest on those books
 * while a loading display is up. A message then tells how many were returned, and the page closes.
 * If the update doesn't succeed, the page stays open.
 */
import { faCheck } from "@fortawesome/free-solid-svg-icons";
import type { BookEntry } from "@/model/books/BookEntry";
import type { BookModel } from "@/model/books/BookModel";
import { locate } from "@/platform/locator";
import { BooksToReturnBloc } from "@/state/BooksToReturnBloc";
import { UpdateBookUseCase } from "@/storage/books/UpdateBookUseCase";
import { UNCHANGED } from "@/storage/SyncingRepo";
import { translate, translateCount } from "@/text/texts";
import { showLoadingWhile, showMessageDialog } from "@/ui/dialogs/dialogs";
import { usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { useViewModel, useViewModelState } from "@/ui/useViewModel";

import { BookItemsView } from "../items/BookItemsView";
import { CoverStack } from "../items/CoverStack";
import { BookSelection } from "../selection/BookSelection";
import styles from "./ReturnRentalsPage.module.css";

declare module "@/ui/navigation/screens" {
  interface Screens {
    book_rentals_to_return: object;
  }
}

/** As many as fit beside each other. */
const MOST_COVERS = 6;
/**
 * One shared set, so that an empty selection is the same object at every render; a set made in the
 * destructuring below would be a new one each time.
 */
const NONE: ReadonlySet<string> = new Set();

/** Lets the reader tick the borrowed books that have gone back. */
export default function ReturnRentalsPage() {
  const page = usePage();
  const { books } = useViewModelState(locate(BooksToReturnBloc));
  const [{ keys = NONE }, selection] = useViewModel(() => new BookSelection());

  async function markReturned(): Promise<void> {
    // The action can be tapped with nothing ticked, so it explains what to do and leaves the page
    // open.
    if (keys.size === 0) {
      await showMessageDialog(translate("books.rentals.return.subtitleSelect"));
      return;
    }
    // Filled from inside the callback, because the result of showLoadingWhile is used merely to
    // tell whether the work was done.
    let returned: BookEntry[] = [];
    const isDone = await showLoadingWhile(async () => {
      returned = await locate(UpdateBookUseCase).changeAll([...keys], returnNearest);
    });
    // Leaves before the message and before closing, so the reader can try again.
    if (!isDone) return;
    // The number counts all the returned books, while the covers stop at MOST_COVERS: with 9 books
    // the text says 9 and 6 covers are shown.
    await showMessageDialog(translateCount("books.rentals.return.done.message", returned.length), {
      title: translate("books.rentals.return.done.title"),
      children: (
        <div className={styles.covers}>
          <CoverStack covers={returned.slice(0, MOST_COVERS).map(({ value }) => value)} size={50} />
        </div>
      ),
    });
    // Comes after the message has been dismissed. Whoever opened this page can then go on, as the
    // list of borrowed books does with its refresh.
    page.close();
  }

  return (
    <AppScaffold
      title={translate("books.rentals.return.title")}
      subtitle={
        keys.size === 0
          ? translate("books.rentals.return.subtitleSelect")
          : translateCount("books.selectedCount", keys.size)
      }
      actions={[{ icon: faCheck, label: translate("books.rentals.return.action"), onTap: markReturned }]}
      isWide
      gap={16}
    >
      <BookItemsView layout="grid" books={books} selectedKeys={keys} onTap={selection.toggle} />
    </AppScaffold>
  );
}

/** Of several loans of a book, the one that is due first has gone back. */
function returnNearest(book: BookModel): unknown {
  // With loans due on 1 and 12 April, the one of 1 April is marked and the other stays out.
  const rental = book.nearestDueRental();
  // The book may have no such loan any more; this tells the caller that there is nothing to store.
  if (!rental) return UNCHANGED;
  rental.markReturned();
  // Has to follow markReturned, as the nearest due date must be worked out without the loan that
  // has just gone back.
  book.refreshNearestReturnDue();
}
