import type { PageType } from "@/model/books/PageType";
import { formatNumberGrouped } from "@/text/numbers";
import { formatProgressValue } from "@/text/progress";
import { lookupText, translate } from "@/text/texts";
import { showConfirmDialog } from "@/ui/dialogs/dialogs";

/** Asks whether a book is to end before the place that the reader has reached. */
export async function confirmShorterTotal(
  pageType: PageType,
  position: number,
  total: number,
): Promise<boolean> {
  const message =
    pageType === "PAGE"
      ? translate("books.input.shorter.pages", [Math.floor(position), total].map(formatNumberGrouped))
      : translate("books.input.shorter.other", [
          formatProgressValue(pageType, position, false),
          formatProgressValue(pageType, total, false, { plural: true }),
        ]);
  return (await showConfirmDialog({ message, confirmText: lookupText("save") })) === "ok";
}
