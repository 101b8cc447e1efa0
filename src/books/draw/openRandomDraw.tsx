import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { CountBooksUseCase } from "@/storage/books/CountBooksUseCase";
import { translate } from "@/text/texts";
import { showMessageDialog } from "@/ui/dialogs/dialogs";
import { openOverlay } from "@/ui/dialogs/openOverlay";
import { drawCandidates } from "./PickRandomBookUseCase";

/** Lets chance choose the next book, of a collection or of all that wait. With one book there is nothing to choose. */
export async function openRandomDraw(collectionKey?: string): Promise<void> {
  const { includeWishlistInNotStartedBooks: includeWishlist } = locate(SettingsBloc).settings;
  const page = import("./RandomDrawPage");
  const count = await locate(CountBooksUseCase).call(drawCandidates({ collectionKey, includeWishlist }));
  if (count < 2) {
    const tooFew = collectionKey ? "notEnoughBooksInCollection" : "notEnoughBooks";
    showMessageDialog(translate(`books.randomDraw.${tooFew}`));
    return;
  }
  const { RandomDrawPage } = await page;
  openOverlay(<RandomDrawPage collectionKey={collectionKey} />, {
    place: "fill",
    backdrop: "clear",
    transition: "fade",
  });
}
