import type { BookEntry } from "@/model/books/BookEntry";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { readStatusLabel } from "@/model/books/ReadStatus";
import { doneOrdinalText } from "@/model/books/readCountText";
import { locate } from "@/platform/locator";
import { lookupText, translate } from "@/text/texts";
import { showConfirmDialog, showLoadingWhile } from "@/ui/dialogs/dialogs";
import { readStatusIcon } from "@/ui/icons/readStatusIcon";
import { pushPage } from "@/ui/navigation/navigator";
import { showDatePickerSheet } from "@/ui/sheets/showDatePickerSheet";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { startTimeOn } from "./chosenTimes";
import { PauseReadingUseCase, ResumeReadingUseCase } from "./pauseUseCases";
import { StartReadingUseCase } from "./StartReadingUseCase";

/** What the reader can do with a reading from any page that shows the book. Each asks first, then stores. */

/** Begins the first reading, or another one in a form of its own. Answers whether one has begun. */
export async function startReading(book: BookEntry): Promise<boolean> {
  if (book.value.reads.length > 0) return (await pushPage("read_again", { book })) === true;
  const day = await showDatePickerSheet({
    title: translate("books.readStart.title"),
    message: translate("books.readStart.dateLabel"),
    selected: new Date(),
  });
  if (!day) return false;
  return showLoadingWhile(() => locate(StartReadingUseCase).call(book.key, { start: startTimeOn(day) }));
}

/** Goes on with a paused reading, from today or from a day since the pause began. */
export async function resumeReading(book: BookEntry): Promise<void> {
  const pause = book.value.latestReadWithStatus("PAUSE")?.readPauseList.at(-1);
  if (!pause) return;
  const day = await showDatePickerSheet({
    title: translate("books.readResume.title"),
    message: translate("books.readResume.message"),
    selected: new Date(),
    first: pause.startDateTime() ?? undefined,
  });
  if (!day) return;
  await showLoadingWhile(() => locate(ResumeReadingUseCase).call(book.key, new Date(startTimeOn(day))));
}

const nextSteps = {
  PAUSE: confirmPause,
  GIVE_UP: (book: BookEntry) => endReading(book, "book_give_up_input"),
  DONE: (book: BookEntry) => endReading(book, "book_read_complete_edit"),
};

/** Pauses the reading that is under way, gives it up or finishes it. */
export async function changeReadStatus(book: BookEntry): Promise<void> {
  const status = await showListPickerSheet({
    title: translate("books.readStatus.change"),
    options: (["PAUSE", "GIVE_UP", "DONE"] as const).map((value) => ({
      value,
      title: readStatusLabel(value),
      icon: readStatusIcon(value),
    })),
  });
  if (status) await nextSteps[status](book);
}

/** Opens what the reader said of a reading that was finished or given up. */
export function openEndedReading(book: BookEntry, reading: ReadRecordModel): void {
  if (reading.status === "DONE") {
    pushPage("book_read_complete_edit", { book, reading, title: doneOrdinalText(book.value, reading) });
  }
  if (reading.status === "GIVE_UP") {
    pushPage("book_give_up_input", { book, reading, title: translate("books.readStatus.giveUp") });
  }
}

async function confirmPause(book: BookEntry): Promise<void> {
  const answer = await showConfirmDialog({
    title: lookupText("hey"),
    message: translate("books.readPause.confirmMessage"),
    dismissText: lookupText("noWaitAMinute"),
  });
  if (answer === "ok") await showLoadingWhile(() => locate(PauseReadingUseCase).call(book.key));
}

async function endReading(
  book: BookEntry,
  screen: "book_give_up_input" | "book_read_complete_edit",
): Promise<void> {
  const reading = book.value.latestReadWithStatus("READING");
  if (reading) await pushPage(screen, { book, reading, isNewlyDone: true });
}
