/*
 * Loads the yearly figures while a loading dialog shows, then opens the page with them.
 */
import type { YearlyStatRow } from "@/model/stats/yearReview";
import { locate } from "@/platform/locator";
import { showLoadingWhile } from "@/ui/dialogs/dialogs";
import { pushPageWith } from "@/ui/navigation/navigator";

/** Plays what a year was like, from below. */
export async function openRewind(year: number): Promise<void> {
  // Filled inside the callback, since the dialog's answer serves only to decide whether the page
  // opens.
  let rows: YearlyStatRow[] = [];
  const isReady = await showLoadingWhile(async () => {
    const { GetYearlyStatUseCase } = await import("./GetYearlyStatUseCase");
    rows = await locate(GetYearlyStatUseCase).call(year);
  });
  if (isReady) await pushPageWith("rewind", { year, rows }, { transition: "up" });
}
