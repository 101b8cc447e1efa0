import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import type { BookRepo } from "../books/BookRepo";
import type { RecordFilter } from "../RecordFilter";
import type { SaveOptions, SyncingRepo } from "../SyncingRepo";
import type { GroupModel } from "./GroupsWithBooksUseCase";

/**
 * Deletes a group and takes its books out of it, in one transaction. Only the deletion is sent: the other devices do the
 * same to their books.
 */
export function deleteGroup<G extends GroupModel>(
  groups: SyncingRepo<G>,
  group: KeyedRecord<string, G>,
  books: BookRepo,
  isInIt: RecordFilter,
  takeOut: (book: BookModel) => void,
  options?: SaveOptions,
): Promise<void> {
  return groups.inTurn(async () => {
    const removal = await groups.prepareRemoval([group], options);
    const edit = (book: BookModel) => {
      takeOut(book);
      book.touch();
    };
    await books.rewrite(isInIt, edit, { delta: null, along: () => removal });
  });
}
