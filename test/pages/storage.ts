import { BookModel } from "@/model/BookModel";
import { AppTab } from "@/platform/AppTab";
import { FileStore } from "@/platform/FileStore";
import { openPreferences } from "@/platform/preferences";
import { bookSortOfKey } from "@/storage/books/BookSort";
import { openStorage } from "@/storage/openStorage";
import { recordUseCases } from "@/storage/recordUseCases";

const { databases } = new AppTab();
const storage = openStorage(databases.open, await openPreferences(databases));
const parts = { BookModel, bookSortOfKey, storage, useCases: recordUseCases(storage, new FileStore()) };

declare global {
  /** What the test reaches from outside the page. */
  var storagePage: typeof parts;
}

globalThis.storagePage = parts;
