/*
 * Applies one edit to all the given books while a loading display is up, then ends the selection
 * and reports a count. A failure leaves the selection as it was, so the reader can try again with
 * the same books.
 */
import type { BookModel } from "@/model/books/BookModel";
import { locate } from "@/platform/locator";
import { UpdateBookUseCase } from "@/storage/books/UpdateBookUseCase";
import type { Edit } from "@/storage/SyncingRepo";
import type { TextKey } from "@/text/textKeys";
import { translateCount } from "@/text/texts";
import { showLoadingWhile } from "@/ui/dialogs/dialogs";
import { showSnackMessage } from "@/ui/messages/showSnackMessage";
import type { BookSelection } from "./BookSelection";

/** Changes all selected books, or none: then it answers false. `message` tells how many were changed. */
export async function changeSelected(
  keys: readonly string[],
  selection: BookSelection,
  edit: Edit<BookModel>,
  message: TextKey,
): Promise<boolean> {
  let changed = 0;
  const isDone = await showLoadingWhile(async () => {
    // The message counts what changeAll answers, not the keys, so it can tell of fewer books than
    // were selected.
    changed = (await locate(UpdateBookUseCase).changeAll(keys, edit)).length;
  });
  if (!isDone) return false;
  selection.end();
  showSnackMessage(translateCount(message, changed));
  return true;
}
