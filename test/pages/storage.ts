import { BookModel } from "@/model/BookModel";
import { AppTab } from "@/platform/AppTab";
import { FileStore } from "@/platform/FileStore";
import { openPreferences } from "@/platform/preferences";
import { bookSortOfKey } from "@/storage/books/BookSort";
import { openStorage } from "@/storage/openStorage";
import { recordUseCases } from "@/storage/recordUseCases";
import { sampleShelf } from "../sample/sampleShelf";

const { databases } = new AppTab();
const storage = openStorage(databases.open, await openPreferences(databases));
const useCases = recordUseCases(storage, new FileStore());
const parts = { BookModel, bookSortOfKey, sampleShelf, storage, useCases };

declare global {
  /** What the test reaches from outside the page. */
  var storagePage: typeof parts;
}

globalThis.storagePage = parts;
