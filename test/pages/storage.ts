/*
 * Opens the app's storage without its screens and puts it on one global, together with models,
 * sample makers and use cases. The order counts: the preferences are open before the storage that
 * takes them, and the storage and the file store are registered before the use cases are located.
 * The module awaits at its top level, so the global appears only when everything before it has
 * worked.
 */
import { BookModel } from "@/model/books/BookModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { GoalModel } from "@/model/goals/GoalModel";
import { NoteModel } from "@/model/notes/NoteModel";
import { SettingsModel } from "@/model/settings/SettingsModel";
import { ThemeModel } from "@/model/settings/ThemeModel";
import { AppTab } from "@/platform/AppTab";
import { FileStore } from "@/platform/FileStore";
import { locate, register, registerAll } from "@/platform/locator";
import { openPreferences } from "@/platform/preferences";
import { AddBookUseCase } from "@/storage/books/AddBookUseCase";
import { bookSortOfKey } from "@/storage/books/BookSort";
import { CountBooksUseCase } from "@/storage/books/CountBooksUseCase";
import { GetBooksUseCase } from "@/storage/books/GetBooksUseCase";
import { UpdateBookUseCase } from "@/storage/books/UpdateBookUseCase";
import { openStorage } from "@/storage/openStorage";
import { paintCovers } from "../sample/paintCovers";
import { readingLife } from "../sample/readingLife";
import { sampleShelf } from "../sample/sampleShelf";

const { databases } = AppTab.open();
const files = new FileStore();
const storage = openStorage(databases.open, await openPreferences(databases));
registerAll(storage);
// The locator hands out the same instance that tests get as files, so both work on one object.
register(FileStore, () => files);
const useCases = {
  addBook: locate(AddBookUseCase),
  updateBook: locate(UpdateBookUseCase),
  getBooks: locate(GetBooksUseCase),
  countBooks: locate(CountBooksUseCase),
};
/** For readers who know the app: neither its guide nor the request to sign in comes before the main page. */
async function skipGuide(): Promise<void> {
  // Each setting is awaited, so a test that awaits skipGuide can load the app right afterwards.
  await storage.preferences.setBool("read_how_to_use", true);
  await storage.preferences.setBool("sign_in_request_enabled", false);
}

const models = { BookModel, GoalModel, NoteModel, ReadRecordModel, SettingsModel, ThemeModel };
const samples = { paintCovers, readingLife, sampleShelf };
/**
 * The global below takes its type from this object, so an entry added here is known to the tests
 * at once.
 */
const parts = { ...models, ...samples, bookSortOfKey, files, skipGuide, storage, useCases };

declare global {
  /** What the test reaches from outside the page. */
  var storagePage: typeof parts;
}

globalThis.storagePage = parts;
