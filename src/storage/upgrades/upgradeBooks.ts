/*
 * Brings all stored books into the present form, batch by batch, with the steps chosen by the
 * version they come from. Covers whose file is gone are cleared, and an old wish list collection
 * becomes a flag on its books. The check for lost pictures is shared with the upgrade of notes.
 */
import type { BookModel } from "@/model/books/BookModel";
import { FileStore, storedPath } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logDebug } from "@/platform/log";
import { isHttpUrl } from "@/text/links";
import { translate } from "@/text/texts";
import { BookRepo } from "../books/BookRepo";
import { changeInBatches } from "../changeInBatches";
import { imagesFolder, incomingImages } from "../copies/places";
import { CollectionRepo } from "../groups/CollectionRepo";
import { DeleteCollectionUseCase } from "../groups/collectionUseCases";
import { PreferencesRepo } from "../PreferencesRepo";
import { equals } from "../RecordFilter";
import { upgradeBook } from "./upgradeBook";

/**
 * An upgrade is no change by the reader: no listener is told and no delta goes to other devices.
 */
const silent = { notify: false, delta: null };

export const BOOK_VERSION = 20;

/** The repositories are given for a database that is not the live one. */
export async function upgradeBooks(
  version: number,
  books = locate(BookRepo),
  collections = locate(CollectionRepo),
): Promise<void> {
  await changeInBatches(books, async (batch) => {
    for (const { value } of batch) upgradeBook(value, version);
    if (version < 15) await Promise.all(batch.map(({ value }) => dropLostCover(value)));
  });
  // Comes after the batches, so it reads the books as they were upgraded and doesn't write back
  // older copies.
  if (version < 11) await turnWishlistCollectionIntoFlag(books, collections);
}

async function dropLostCover(book: BookModel): Promise<void> {
  if (await isPictureLost(book.image)) book.image = "";
}

/** Whether a path names a file that is not there, nor on its way in with the records of a merge. */
export async function isPictureLost(path: string): Promise<boolean> {
  // No file is expected for an empty path or a web address, so neither counts as lost.
  if (path === "" || isHttpUrl(path)) return false;
  const files = locate(FileStore);
  const place = storedPath(path);
  const isThere = async () =>
    (await files.exists(place)) || (await files.exists(place.replace(imagesFolder, incomingImages)));
  // When the look at the files fails, the picture counts as there: an error in reading must not
  // cost a book its cover.
  const isLost = !(await isThere().catch(() => true));
  if (isLost) logDebug(`${path} 이미지 파일이 존재하지 않습니다.`);
  return isLost;
}

/** The wish list was a collection of this name once. */
async function turnWishlistCollectionIntoFlag(books: BookRepo, collections: CollectionRepo): Promise<void> {
  const deleteCollection = new DeleteCollectionUseCase(collections, books);
  const name = translate("collection.predefined.wishlist");
  for (const collection of (await collections.find()).filter(({ value }) => value.name === name)) {
    const wished = await books.find({
      filter: equals("collection_keys", collection.key, { anyInList: true }),
    });
    // An empty collection has nothing to hand over. It is deleted, and the tutorial settings below
    // stay untouched.
    if (wished.length === 0) {
      await deleteCollection.call(collection, silent);
      continue;
    }
    for (const { value } of wished) value.wishlist = true;
    await books.putAll(wished, silent);
    const preferences = locate(PreferencesRepo);
    await preferences.setBool("tutorial_need_to_show_wishlist", true);
    await preferences.setBool("tutorial_need_to_show_wishlist_button", true);
  }
}
