import { ChangeReadingsUseCase } from "@/books/reading/ChangeReadingsUseCase";
import { recordError } from "@/cloud/crashReports";
import { BooksToReturnBloc } from "@/state/BooksToReturnBloc";
import { AppEventBus } from "@/state/eventBuses";
import { locate } from "@/state/locator";
import { findLeftTimer } from "@/timer/openReadTimer";

/** What an earlier run has left to do, once the main page can tell the reader of it. */
export async function runStartChecks(): Promise<void> {
  try {
    // Before anything else looks at the books or at the reading timer: it may end that timer.
    await locate(ChangeReadingsUseCase).resume();
    locate(BooksToReturnBloc).start();
    await restoreWork();
  } catch (error) {
    recordError(error);
  }
}

/** Leads the reader back to what he was about when the app was closed. */
async function restoreWork(): Promise<void> {
  const book = await findLeftTimer();
  if (book) locate(AppEventBus).send({ type: "readTimerLeft", book });
}
