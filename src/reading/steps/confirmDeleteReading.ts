import type { BookEntry } from "@/model/books/BookEntry";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { locate } from "@/platform/locator";
import { lookupText, translate } from "@/text/texts";
import { showLoadingWhile } from "@/ui/dialogs/dialogs";
import { showTypedNumberDeleteConfirmDialog } from "@/ui/sheets/showTypedNumberDeleteConfirmDialog";
import { DeleteReadingUseCase } from "./DeleteReadingUseCase";

/** Deletes a reading once the reader has confirmed it. Answers whether it is gone. */
export async function confirmDeleteReading(book: BookEntry, reading: ReadRecordModel): Promise<boolean> {
  const message = translate("books.readLog.delete.message");
  const isWanted = await showTypedNumberDeleteConfirmDialog({
    title: translate("books.readLog.delete.title"),
    message: `${message}\n\n${lookupText("deleteConfirmMessage")}`,
    messageWithNumber: `${message}\n\n${lookupText("deleteConfirmMessageWithNumbers")}`,
  });
  if (!isWanted) return false;
  return showLoadingWhile(() => locate(DeleteReadingUseCase).call(book.key, reading.nth));
}
