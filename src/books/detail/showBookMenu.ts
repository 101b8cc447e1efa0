import { faCopy, faTrashCan } from "@fortawesome/free-regular-svg-icons";
import {
  faArrowDownWideShort,
  faPen,
  faSliders,
  type IconDefinition,
} from "@fortawesome/free-solid-svg-icons";
import type { BookModel } from "@/model/BookModel";
import { locate } from "@/state/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { lookupText, translate } from "@/text/texts";
import { showLoadingWhile } from "@/ui/dialogs/dialogs";
import { pushPage } from "@/ui/navigation/navigator";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { showTypedNumberDeleteConfirmDialog } from "@/ui/sheets/showTypedNumberDeleteConfirmDialog";
import { copyBook } from "../add/newBook";
import type { BookDetailViewModel } from "./BookDetailViewModel";
import { showBookPageSettings } from "./showBookPageSettings";

interface BookMenuEntry {
  title: string;
  icon: IconDefinition;
  run: (book: BookModel, viewModel: BookDetailViewModel) => void;
}

/** What can be done with a book from its page, in the order in which it is offered. */
const entries: BookMenuEntry[] = [
  {
    title: "books.edit",
    icon: faPen,
    run: (_, viewModel) => pushPage("book_input_edit", { book: viewModel.state.book! }),
  },
  {
    title: "books.copy.title",
    icon: faCopy,
    run: (book) => pushPage("book_input_new", { book: copyBook(book) }),
  },
  { title: "books.delete.title", icon: faTrashCan, run: (_, viewModel) => confirmDelete(viewModel) },
  {
    title: "books.infoOrder.title",
    icon: faArrowDownWideShort,
    run: (book) => pushPage("BookInfoOrderPage", { book }),
  },
  { title: "books.settings.title", icon: faSliders, run: showBookPageSettings },
];

export async function showBookMenu(book: BookModel, viewModel: BookDetailViewModel): Promise<void> {
  const entry = await showListPickerSheet({
    title: lookupText("selectTask"),
    options: entries.map((each) => ({ value: each, title: translate(each.title), icon: each.icon })),
  });
  entry?.run(book, viewModel);
}

async function confirmDelete(viewModel: BookDetailViewModel): Promise<void> {
  const message = translate("books.delete.confirm.message");
  const isWanted = await showTypedNumberDeleteConfirmDialog({
    title: translate("books.delete.confirm.title"),
    mode: locate(SettingsBloc).settings.deleteModalType,
    message,
    messageWithNumber: message,
  });
  if (isWanted) await showLoadingWhile(() => viewModel.delete());
}
