/*
 * Offers adding, changing and deleting collections as small classes that find their repositories
 * through the locator unless they are handed in. Adding and changing pass straight to
 * CollectionRepo. Deleting also involves the books: it tells deleteGroup which ones are concerned
 * and how to take the collection out of them.
 */
import type { BookModel } from "@/model/books/BookModel";
import type { CollectionModel } from "@/model/groups/CollectionModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { BookRepo } from "../books/BookRepo";
import { equals } from "../RecordFilter";
import type { Edit, SaveOptions } from "../SyncingRepo";
import { CollectionRepo } from "./CollectionRepo";
import { deleteGroup } from "./deleteGroup";

export class AddCollectionUseCase {
  constructor(private readonly collections = locate(CollectionRepo)) {}

  call(
    collection: CollectionModel,
    options?: { notify?: boolean; key?: string },
  ): Promise<KeyedRecord<string, CollectionModel>> {
    return this.collections.addNew(collection, options);
  }
}

export class UpdateCollectionUseCase {
  constructor(private readonly collections = locate(CollectionRepo)) {}

  async call(
    collection: KeyedRecord<string, CollectionModel>,
    options?: SaveOptions,
  ): Promise<KeyedRecord<string, CollectionModel>> {
    // The caller gets back the very object it passed in, once the save is done.
    await this.collections.save(collection, options);
    return collection;
  }

  /** Changes it as it is stored at this moment; null when it is gone. */
  change(key: string, edit: Edit<CollectionModel>): Promise<KeyedRecord<string, CollectionModel> | null> {
    return this.collections.change(key, edit);
  }
}

export class DeleteCollectionUseCase {
  constructor(
    private readonly collections = locate(CollectionRepo),
    private readonly books = locate(BookRepo),
  ) {}

  /** Its books stay. */
  call(collection: KeyedRecord<string, CollectionModel>, options?: SaveOptions): Promise<void> {
    // A book holds a list of collection keys, so the filter looks for the key among the elements
    // instead of comparing the whole field.
    const isInIt = equals("collection_keys", collection.key, { anyInList: true });
    // Just this key goes: a book in "c1" and "c2" stays in "c2" when "c1" is deleted. deleteGroup
    // marks the book as touched afterwards.
    const takeOut = (book: BookModel) => {
      book.collectionKeys = book.collectionKeys.filter((key) => key !== collection.key);
    };
    return deleteGroup(this.collections, collection, this.books, isInIt, takeOut, options);
  }
}
