/*
 * Defines the tasks offered for selected books, each a title, an icon and a function that gets the
 * keys and the selection. Both wishlist tasks go through changeSelected, which changes all books
 * or none. Deleting has its own path, because it asks first and can stop halfway with some books
 * already gone. Whichever way is taken, the selection ends only after full success.
 */
import { faTrashCan } from "@fortawesome/free-regular-svg-icons";
import { faHeart, faHeartCrack, type IconDefinition } from "@fortawesome/free-solid-svg-icons";
import type { BookModel } from "@/model/books/BookModel";
import { locate } from "@/platform/locator";
import { DeleteBooksUseCase } from "@/storage/books/DeleteBooksUseCase";
import { UNCHANGED } from "@/storage/SyncingRepo";
import type { TextKey } from "@/text/textKeys";
import { translate, translateCount } from "@/text/texts";
import { showLoadingWhile } from "@/ui/dialogs/dialogs";
import { showSnackMessage } from "@/ui/messages/showSnackMessage";
import { showTypedNumberDeleteConfirmDialog } from "@/ui/sheets/showTypedNumberDeleteConfirmDialog";
import { selectCollectionsTask } from "../collections/collectionTasks";
import { editTagsTask } from "../tags/editTagsTask";
import type { BookSelection } from "./BookSelection";
import { changeSelected } from "./changeSelected";

/** What can be done with the selected books. */
export interface SelectionTask {
  title: TextKey;
  description?: TextKey;
  icon: IconDefinition;
  /** Ends the selection once it is done: after a failure the reader can try again. */
  run: (keys: readonly string[], selection: BookSelection) => Promise<unknown>;
}

export const deleteTask: SelectionTask = {
  title: "books.selectedActions.delete.title",
  description: "books.selectedActions.delete.desc",
  icon: faTrashCan,
  run: deleteBooks,
};

const addToWishlistTask: SelectionTask = {
  title: "books.selectedActions.addToWishlist",
  icon: faHeart,
  run: (keys, selection) => setWishlist(true, keys, selection),
};

export const removeFromWishlistTask: SelectionTask = {
  title: "books.selectedActions.deleteFromWishlist",
  icon: faHeartCrack,
  run: (keys, selection) => setWishlist(false, keys, selection),
};

/** In the order in which they are offered. */
export const selectionTasks: readonly SelectionTask[] = [
  deleteTask,
  editTagsTask,
  selectCollectionsTask,
  addToWishlistTask,
  removeFromWishlistTask,
];

async function deleteBooks(keys: readonly string[], selection: BookSelection): Promise<void> {
  const isWanted = await showTypedNumberDeleteConfirmDialog({
    title: translateCount("books.selectedActions.deleteConfirm.title", keys.length),
    message: translate("books.selectedActions.deleteConfirm.message"),
  });
  if (!isWanted) return;

  // Kept outside the callback, so that the number is still known when a later batch fails.
  let gone = 0;
  const isDone = await showLoadingWhile(
    (tellShare) =>
      locate(DeleteBooksUseCase).call(keys, (count) => {
        // The count is a running total, not the size of a batch: with 50 of 120 books gone, the
        // share told is about 0.42.
        gone = count;
        tellShare(count / keys.length);
      }),
    translate("books.selectedActions.deleteFailed"),
  );
  // After a failure the selection goes on, and BookSelection itself drops the deleted keys from
  // it. A retry then takes only the books that are left.
  if (isDone) selection.end();
  // Stands apart from isDone, since books deleted before a failure are gone all the same and the
  // reader should learn how many.
  if (gone > 0) showSnackMessage(translateCount("books.selectedActions.deleted", gone));
}

function setWishlist(isWanted: boolean, keys: readonly string[], selection: BookSelection): Promise<unknown> {
  const change = (book: BookModel) => {
    // Books that already are as wanted are reported as unchanged instead of being written again.
    if (book.wishlist === isWanted) return UNCHANGED;
    book.wishlist = isWanted;
  };
  return changeSelected(
    keys,
    selection,
    change,
    isWanted ? "books.wishlist.addedN" : "books.wishlist.removedN",
  );
}
