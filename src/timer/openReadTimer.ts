import { AnalyticsService } from "@/cloud/AnalyticsService";
import type { BookEntry } from "@/model/books/BookEntry";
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
    readTimerLeft: { book: BookEntry };
  }
}

let page: RouteHandle<undefined> | undefined;

/** Opens the reading timer for a book, or the one that is still open for another: no minute of that may be lost. */
export async function openReadTimer(book: BookEntry, from: "book" | "home"): Promise<void> {
  AnalyticsService.logEvent(`read_timer_from_${from}`);
  await tellIfFailing(async () => {
    const left = await findLeftTimer();
    if (left && left.key !== book.key) showSnackMessage(translate("readTimer.stillRunning"));
    if (page?.canGoBack) returnToPage(page);
    else show(left ?? book);
  });
}

/** Opens the timer that an earlier run of the app has left, unless the reader was faster. */
export function restoreReadTimer(book: BookEntry): void {
  if (!page?.canGoBack) show(book);
}

/** The book whose timer was neither saved nor discarded. */
export async function findLeftTimer(): Promise<BookEntry | null> {
  const timer = await locate(ReadTimerRecordRepo).load();
  return timer?.bookKey ? locate(GetBookByKeyUseCase).call(timer.bookKey) : null;
}

function show(book: BookEntry): void {
  page = openPage("read_timer", { book }, { transition: "slide" });
}
