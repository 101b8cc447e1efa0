import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { AppEventBus } from "@/state/eventBuses";
import { SettingsBloc } from "@/state/SettingsBloc";
import { pushPage } from "@/ui/navigation/navigator";
import { storeSetting } from "@/ui/settings/storeSetting";
import { newCursor } from "../stores/SearchSiteCursor";
import { findYes24CoverBooks } from "./findBooksToRefetchCovers";
import { type BookEntry, RefetchCoverBySearchUseCase } from "./refetchCovers";

declare module "@/state/eventBuses" {
  interface AppEvents {
    /** Many books need another cover. */
    coversToRefetch: { books: readonly BookEntry[] };
  }
}

/** More are shown to the reader while they are looked for. */
const MOST_SILENT = 5;
const PAUSE_MS = 50;

const markDone = () => storeSetting("yes24ImageRefetchStatus", "done");
const refetcher = () => new RefetchCoverBySearchUseCase([newCursor("aladinBookCrawlerApi")]);

/** Looks at each start whether there are covers to be fetched anew, until it has been done. */
export async function refetchStoreCovers(): Promise<void> {
  if (locate(SettingsBloc).settings.yes24ImageRefetchStatus === "done") return;
  const books = await findYes24CoverBooks();
  await storeSetting("yes24ImageRefetchStatus", books.length > 0 ? "refetching" : "done");
  if (books.length > MOST_SILENT) locate(AppEventBus).send({ type: "coversToRefetch", books });
  else await refetchSilently(books);
}

export async function showCoverRefetch(books: readonly BookEntry[]): Promise<void> {
  await pushPage("cover_refetch", { books, refetcher: refetcher(), onDone: markDone });
}

async function refetchSilently(books: readonly BookEntry[]): Promise<void> {
  let answers = 0;
  for (const book of books) {
    try {
      await refetcher().call(book);
      answers++;
    } catch (error) {
      logError("A cover can't be looked for", error);
    }
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
  }
  // Without an answer, the next start tries again.
  if (answers > 0) await markDone();
}
