import { BookModel } from "@/model/books/BookModel";
import { SettingsModel } from "@/model/settings/SettingsModel";
import { ThemeModel } from "@/model/settings/ThemeModel";
import { AppTab } from "@/platform/AppTab";
import { FileStore } from "@/platform/FileStore";
import { openPreferences } from "@/platform/preferences";
import { bookSortOfKey } from "@/storage/books/BookSort";
import { openStorage } from "@/storage/openStorage";
import { recordUseCases } from "@/storage/recordUseCases";
import { paintCovers } from "../sample/paintCovers";
import { sampleShelf } from "../sample/sampleShelf";

const { databases } = new AppTab();
const files = new FileStore();
const storage = openStorage(databases.open, await openPreferences(databases));
const useCases = recordUseCases(storage, files);
const models = { BookModel, SettingsModel, ThemeModel };
const parts = { ...models, bookSortOfKey, files, paintCovers, sampleShelf, storage, useCases };

declare global {
  /** What the test reaches from outside the page. */
  var storagePage: typeof parts;
}

globalThis.storagePage = parts;
