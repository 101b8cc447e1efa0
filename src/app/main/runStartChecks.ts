import { ChangeReadingsUseCase } from "@/books/reading/ChangeReadingsUseCase";
import { recordError } from "@/cloud/crashReports";
import { locate } from "@/state/locator";

/** What an earlier run has left to do, once the main page can tell the reader of it. */
export async function runStartChecks(): Promise<void> {
  // Before anything else looks at the books or at the reading timer: it may end that timer.
  await locate(ChangeReadingsUseCase).resume().catch(recordError);
}
