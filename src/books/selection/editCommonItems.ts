import type { BookModel } from "@/model/books/BookModel";
import { isSameValue } from "@/model/isSameValue";
import { locate } from "@/platform/locator";
import { BookRepo } from "@/storage/books/BookRepo";
import { inList } from "@/storage/RecordFilter";
import { UNCHANGED } from "@/storage/SyncingRepo";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import type { BookSelection } from "./BookSelection";
import { changeSelected } from "./changeSelected";
import { sharedElements, withSharedChange } from "./sharedElements";

/** A list that each book has, such as its tags or its collections. */
interface ListOfBook {
  read: (book: BookModel) => readonly string[];
  write: (book: BookModel, items: string[]) => void;
  /** Lets the reader change what the selected books have in common. `save` answers whether it is stored. */
  edit: (common: string[], save: (changed: readonly string[]) => Promise<boolean>) => Promise<unknown>;
}

/** Changes in all selected books what they have in common. What only some of them have stays. */
export async function editCommonItems(
  keys: readonly string[],
  selection: BookSelection,
  { read, write, edit }: ListOfBook,
): Promise<void> {
  let before: string[] = [];
  const isRead = await tellIfFailing(async () => {
    const books = await locate(BookRepo).find({ filter: inList("_key", keys) });
    before = sharedElements(books.map(({ value }) => read(value)));
  });
  if (!isRead) return;
  await edit(before, (after) => {
    const change = (book: BookModel) => {
      const items = withSharedChange(read(book), before, after);
      if (isSameValue(items, read(book))) return UNCHANGED;
      write(book, items);
    };
    return changeSelected(keys, selection, change, "books.selectedActions.changed");
  });
}
