import type { BookEntry } from "@/model/books/BookEntry";
import { translate } from "@/text/texts";
import { showLoadingWhile, showMessageDialog } from "@/ui/dialogs/dialogs";
import { showBookToast } from "../items/showBookToast";
import type { BookFormViewModel } from "./BookFormViewModel";
import { lengthFields } from "./BookLengthForm";
import { confirmSeriesNumber } from "./confirmSeriesNumber";
import { confirmShorterTotal } from "./confirmShorterTotal";
import { guideToPurchase } from "./guideToPurchase";
import { rememberEntries } from "./rememberEntries";
import { showNeededField } from "./showNeededField";

/**
 * Saves the form. Answers nothing when something is missing, when the reader has second thoughts or when it fails: the
 * reader knows by then, and the form is as it was.
 */
export async function saveBookForm(
  viewModel: BookFormViewModel,
  scroller: HTMLElement,
): Promise<BookEntry | undefined> {
  (document.activeElement as HTMLElement | null)?.blur();
  const error = viewModel.error;
  if (error) {
    await showMessageDialog(translate(error.text));
    void showNeededField(scroller, error.field);
    return undefined;
  }
  if (viewModel.asksForPurchase && viewModel.state.purchases.length === 0) {
    viewModel.asksForPurchase = false;
    if (!(await guideToPurchase(scroller))) return undefined;
  }
  const other = await viewModel.findSameSeriesNumber();
  if (other && !(await confirmSeriesNumber(viewModel.state.seriesNumber, other))) {
    void showNeededField(scroller, "seriesNumber");
    return undefined;
  }

  const { positionBeyondTotal: position } = viewModel;
  const { pageType, totalPage } = lengthFields(viewModel.state);
  if (position !== null && !(await confirmShorterTotal(pageType, position, totalPage))) {
    void showNeededField(scroller, pageType === "TIME" ? "time" : "pages");
    return undefined;
  }

  let saved: BookEntry | null | undefined;
  const isDone = await showLoadingWhile(async () => {
    saved = await viewModel.save();
  }, translate("books.input.error.notSaved"));
  if (!isDone) return undefined;
  if (!saved) {
    await showMessageDialog(translate("books.gone.title"));
    return undefined;
  }
  const { state, bookKey } = viewModel;
  // The places of a book on the shelf were entered long ago, and the reader may not want to be offered them any more.
  await rememberEntries(bookKey === null ? state : { language: state.language });
  if (bookKey === null) showBookToast(saved, translate("books.justAdded"));
  return saved;
}
