import { locate } from "@/platform/locator";
import { AppEventBus } from "@/state/eventBuses";
import { SettingsBloc } from "@/state/SettingsBloc";
import { lookupText, translate } from "@/text/texts";
import { showConfirmDialog } from "@/ui/dialogs/dialogs";
import { pushPage } from "@/ui/navigation/navigator";
import { storeSetting } from "@/ui/settings/storeSetting";
import { findBooksToRefetchCovers } from "./findBooksToRefetchCovers";
import { type BookEntry, RefetchCoverImageUseCase } from "./refetchCovers";

declare module "@/state/eventBuses" {
  interface AppEvents {
    /** Books for adults may have a cover now. */
    adultCoversToRefetch: { books: readonly BookEntry[] };
  }
}

const markDone = () => storeSetting("refetchedAdultFilteredImages", true);

/** Shows the covers of books for adults from now on, or hides those of books to come. */
export async function setAdultFilter(isOn: boolean): Promise<void> {
  locate(SettingsBloc).change((settings) => {
    settings.useAdultFilter = isOn;
    if (isOn) settings.refetchedAdultFilteredImages = false;
  });
  const books = await findBooksToRefetchCovers();
  if (books.length > 0) await askToRefetchCovers(books);
}

/** Answers whether the reader wants them. */
export async function askToRefetchCovers(books: readonly BookEntry[]): Promise<boolean> {
  const answer = await showConfirmDialog({
    title: lookupText("hey"),
    message: translate("refetchBookImages.modal.askToRefetch"),
    dismissText: lookupText("noWaitAMinute"),
  });
  if (answer !== "ok") return false;
  await pushPage("cover_refetch", { books, refetcher: new RefetchCoverImageUseCase(), onDone: markDone });
  return true;
}

/** Answers whether there is something to ask. */
export async function offerAdultCovers(): Promise<boolean> {
  const books = await findBooksToRefetchCovers();
  if (books.length > 0) locate(AppEventBus).send({ type: "adultCoversToRefetch", books });
  return books.length > 0;
}

/** At the start of the app the question comes once. */
export async function askOnceToRefetchCovers(books: readonly BookEntry[]): Promise<void> {
  if (!(await askToRefetchCovers(books))) await markDone();
}
