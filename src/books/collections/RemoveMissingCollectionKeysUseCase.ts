/*
 * Looks up the collections that a book names and, when some are not found, takes their keys out of
 * the stored book before answering with the others. A book whose keys are all found is only read,
 * so this can run at each load of a page without writing.
 */
import type { BookEntry } from "@/model/books/BookEntry";
import type { CollectionModel } from "@/model/groups/CollectionModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { UpdateBookUseCase } from "@/storage/books/UpdateBookUseCase";
import { findCollections } from "./findCollections";

/** Takes collections that are gone out of a book. Answers with those that are there. */
export class RemoveMissingCollectionKeysUseCase {
  constructor(private readonly updateBook = locate(UpdateBookUseCase)) {}

  async call({ key, value }: BookEntry): Promise<KeyedRecord<string, CollectionModel>[]> {
    const collections = await findCollections(value.collectionKeys);
    const present = new Set(collections.map((collection) => collection.key));
    const missing = value.collectionKeys.filter((collectionKey) => !present.has(collectionKey));
    if (missing.length > 0) {
      // The other devices do the same for themselves.
      const options = { createDelta: false, touchGroups: false };
      await this.updateBook.change(
        key,
        (book) => {
          // Filters the keys that the stored book has now, not those of the entry passed in, so a
          // collection added in between stays.
          book.collectionKeys = book.collectionKeys.filter((each) => !missing.includes(each));
        },
        options,
      );
    }
    return collections;
  }
}
