/*
 * Offers the actions for a book in a list sheet and runs the one that is picked. The actions are
 * rows of one table, each with a title, an icon, what to run and, where needed, a test of whether
 * the book allows it. showBookMenu filters the table by the shown book, waits for the choice and
 * then hands over the newest book together with the view model. Deleting alone goes through the
 * view model, after a confirmation.
 */
import { faCopy, faTrashCan } from "@fortawesome/free-regular-svg-icons";
import {
  faArrowDownWideShort,
  faBookOpen,
  faFileExport,
  faPen,
  faSliders,
  type IconDefinition,
} from "@fortawesome/free-solid-svg-icons";
import type { BookEntry } from "@/model/books/BookEntry";
import { changeReadStatus } from "@/reading/steps/readingSteps";
import type { TextKey } from "@/text/textKeys";
import { lookupText, translate } from "@/text/texts";
import { showLoadingWhile } from "@/ui/dialogs/dialogs";
import { pushPage } from "@/ui/navigation/navigator";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { showTypedNumberDeleteConfirmDialog } from "@/ui/sheets/showTypedNumberDeleteConfirmDialog";
import { copyBook } from "../add/newBook";

import type { BookDetailViewModel } from "./BookDetailViewModel";
import { bookInfoIcons } from "./bookInfo";
import { showBookPageSettings } from "./showBookPageSettings";

interface BookMenuEntry {
  title: TextKey;
  icon: IconDefinition;
  /**
   * Takes the entry, not the bare book, and also the view model, which most actions ignore. Its
   * result is not awaited, so showBookMenu settles without waiting for the action to finish.
   */
  run: (book: BookEntry, viewModel: BookDetailViewModel) => void;
  /** Always offered when not given. */
  isOffered?: (book: BookEntry) => boolean;
}

/** What can be done with a book from its page, in the order in which it is offered. */
const entries: BookMenuEntry[] = [
  { title: "books.edit", icon: faPen, run: (book) => pushPage("book_input_edit", { book }) },
  {
    title: "books.readStatus.change.menu",
    icon: faBookOpen,
    run: changeReadStatus,
    // Looks at the latest reading only; a book that was never read has none and is not offered the
    // change.
    isOffered: ({ value }) => value.latestRead()?.status === "READING",
  },
  {
    title: "books.purchases.title",
    icon: bookInfoIcons.purchase,
    // Uses the icon and log page that the info strip has for the same row.
    run: (book) => pushPage("book_purchase_log", { book }),
  },
  {
    title: "books.rentals.title",
    icon: bookInfoIcons.rental,
    run: (book) => pushPage("book_rental_log", { book }),
  },
  { title: "export.title", icon: faFileExport, run: (book) => pushPage("export", { books: [book] }) },
  {
    title: "books.copy.title",
    icon: faCopy,
    // The form gets what copyBook makes of the book, not the entry, so it opens as a new book.
    run: ({ value }) => pushPage("book_input_new", { book: copyBook(value) }),
  },
  { title: "books.delete.title", icon: faTrashCan, run: (_, viewModel) => confirmDelete(viewModel) },
  {
    title: "books.infoOrder.title",
    icon: faArrowDownWideShort,
    // This page takes the bare book, as it does when opened by a long press on the strip.
    run: ({ value }) => pushPage("BookInfoOrderPage", { book: value }),
  },
  { title: "books.settings.title", icon: faSliders, run: showBookPageSettings },
];

/**
 * Closing the sheet without a choice leaves entry undefined, and nothing runs.
 */
export async function showBookMenu(shown: BookEntry, viewModel: BookDetailViewModel): Promise<void> {
  const entry = await showListPickerSheet({
    title: lookupText("selectTask"),
    options: entries
      .filter(({ isOffered }) => isOffered?.(shown) ?? true)
      .map((each) => ({ value: each, title: translate(each.title), icon: each.icon })),
  });
  // It may have changed while the menu was open.
  entry?.run(viewModel.state.book ?? shown, viewModel);
}

/**
 * Asks first and deletes only on a yes, with the loading display up until the view model is done.
 */
async function confirmDelete(viewModel: BookDetailViewModel): Promise<void> {
  const isWanted = await showTypedNumberDeleteConfirmDialog({
    title: translate("books.delete.confirm.title"),
    message: translate("books.delete.confirm.message"),
  });
  if (isWanted) await showLoadingWhile(() => viewModel.delete());
}
