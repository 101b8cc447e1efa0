import { AnalyticsService } from "@/cloud/AnalyticsService";
import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { GetBookByKeyUseCase } from "@/storage/books/GetBookByKeyUseCase";
import { ReadTimerRecordRepo } from "@/storage/ReadTimerRecordRepo";
import { translate } from "@/text/texts";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import { showSnackMessage } from "@/ui/messages/showSnackMessage";
import { openPage, returnToPage } from "@/ui/navigation/navigator";
import type { RouteHandle } from "@/ui/navigation/RouteStack";

declare module "@/state/eventBuses" {
  interface AppEvents {
    /** The app was closed while the reading timer was open. */
    readTimerLeft: { book: Book };
  }
}

type Book = KeyedRecord<string, BookModel>;

let page: RouteHandle<undefined> | undefined;

/** Opens the reading timer for a book, or the one that is still open for another: no minute of that may be lost. */
export async function openReadTimer(book: Book, from: "book" | "home"): Promise<void> {
  AnalyticsService.logEvent(`read_timer_from_${from}`);
  await tellIfFailing(async () => {
    const left = await findLeftTimer();
    if (left && left.key !== book.key) showSnackMessage(translate("readTimer.stillRunning"));
    if (page?.canGoBack) returnToPage(page);
    else show(left ?? book);
  });
}

/** Opens the timer that an earlier run of the app has left, unless the reader was faster. */
export function restoreReadTimer(book: Book): void {
  if (!page?.canGoBack) show(book);
}

/** The book whose timer was neither saved nor discarded. */
export async function findLeftTimer(): Promise<Book | null> {
  const timer = await locate(ReadTimerRecordRepo).load();
  return timer?.bookKey ? locate(GetBookByKeyUseCase).call(timer.bookKey) : null;
}

function show(book: Book): void {
  page = openPage("read_timer", { book }, { transition: "slide" });
}
