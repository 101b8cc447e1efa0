import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { BookRepo } from "@/storage/books/BookRepo";
import { equals, like } from "@/storage/RecordFilter";
import type { BookEntry } from "./refetchCovers";
import { isAladinBookUrl, isRidiBookUrl, isYes24BookUrl, YES24_COVERS } from "./storeLinks";

/** The books that may have no cover because the reader had hidden those of books for adults. */
export async function findBooksToRefetchCovers(): Promise<BookEntry[]> {
  const { useAdultFilter, refetchedAdultFilteredImages, searchBookLanguage } = locate(SettingsBloc).settings;
  if (useAdultFilter || refetchedAdultFilteredImages || searchBookLanguage !== "ko") return [];
  const books = await locate(BookRepo).find({ filter: equals("image", "") });
  const stores = [isAladinBookUrl, isRidiBookUrl, isYes24BookUrl];
  return books.filter(({ value: { link } }) => stores.some((isOfStore) => isOfStore(link)));
}

/** The books whose covers come from a store that no longer gives them to others. */
export function findYes24CoverBooks(): Promise<BookEntry[]> {
  return locate(BookRepo).find({ filter: like("image", `${new URL(YES24_COVERS).host}/`) });
}
