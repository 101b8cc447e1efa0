/*
 * Offers two tasks for selected books: editing the collections they have in common, and taking
 * them out of one collection. The first tells the shared editor how to read and write a book's
 * keys and which page to open for the ticking; the second changes the books directly.
 */
import { faFolderMinus, faFolderPlus } from "@fortawesome/free-solid-svg-icons";
import { UNCHANGED } from "@/storage/SyncingRepo";
import { pushPage } from "@/ui/navigation/navigator";
import { changeSelected } from "../selection/changeSelected";
import { editCommonItems } from "../selection/editCommonItems";
import type { SelectionTask } from "../selection/selectionTasks";

/** Lets the reader tick the collections that all of the selected books are in. */
export const selectCollectionsTask: SelectionTask = {
  title: "collection.select.title",
  icon: faFolderPlus,
  run: (keys, selection) =>
    editCommonItems(keys, selection, {
      read: (book) => book.collectionKeys,
      write: (book, collectionKeys) => {
        book.collectionKeys = collectionKeys;
      },
      edit: (ticked, onSave) => pushPage("book_collection_select", { ticked, onSave }),
    }),
};

export function removeFromCollectionTask(collectionKey: string): SelectionTask {
  return {
    title: "books.selectedActions.deleteFromCollection.title",
    description: "books.selectedActions.deleteFromCollection.desc",
    icon: faFolderMinus,
    run: (keys, selection) =>
      changeSelected(
        keys,
        selection,
        (book) => {
          // A selected book need not be in the collection, and UNCHANGED tells such a book from an
          // edited one. A book with the keys 2 and 1 that is taken out of 2 keeps 1.
          if (!book.collectionKeys.includes(collectionKey)) return UNCHANGED;
          book.collectionKeys = book.collectionKeys.filter((key) => key !== collectionKey);
        },
        "books.selectedActions.deletedFromCollection",
      ),
  };
}
