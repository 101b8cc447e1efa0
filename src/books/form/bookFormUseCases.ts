import type { FileStore } from "@/platform/FileStore";
import type { ChangeReadingsUseCase } from "@/reading/steps/ChangeReadingsUseCase";
import type { Storage } from "@/storage/openStorage";
import type { recordUseCases } from "@/storage/recordUseCases";
import { SaveEditedBookUseCase } from "./SaveEditedBookUseCase";
import { SaveNewBookUseCase } from "./SaveNewBookUseCase";

/** What the form of a book stores. */
export function bookFormUseCases(
  { books, notes }: Storage,
  { addBook, updateBook, findSeriesByName }: ReturnType<typeof recordUseCases>,
  changeReadings: ChangeReadingsUseCase,
  files: FileStore,
) {
  return {
    saveNewBook: new SaveNewBookUseCase(addBook, findSeriesByName, changeReadings, books, files),
    saveEditedBook: new SaveEditedBookUseCase(updateBook, findSeriesByName, books, notes, files),
  };
}
