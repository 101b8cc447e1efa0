import type { BookModel } from "@/model/books/BookModel";
import { formatNumberCompact } from "@/text/numbers";
import { lookupText, translate } from "@/text/texts";
import { showConfirmDialog } from "@/ui/dialogs/dialogs";

/** Asks whether a book may have the same number in its series as another one. */
export async function confirmSeriesNumber(number: number, { title }: BookModel): Promise<boolean> {
  const answer = await showConfirmDialog({
    title: translate("series.error.duplicateSeriesNumber", { number: formatNumberCompact(number), title }),
    message: translate("series.error.duplicateSeriesNumberConfirm"),
    confirmText: lookupText("continue"),
  });
  return answer === "ok";
}
