import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { BookRepo } from "@/storage/books/BookRepo";
import { equals, like } from "@/storage/RecordFilter";
import type { BookEntry } from "./refetchCovers";
import { isAladinBookUrl, isRidiBookUrl, YES24_COVERS } from "./storeLinks";

/** The books that may have no cover because the reader had hidden those of books for adults. */
export async function findBooksToRefetchCovers(): Promise<BookEntry[]> {
  const { useAdultFilter, refetchedAdultFilteredImages, searchBookLanguage } = locate(SettingsBloc).settings;
  if (useAdultFilter || refetchedAdultFilteredImages || searchBookLanguage !== "ko") return [];
  const books = await locate(BookRepo).find({ filter: equals("image", "") });
  return books.filter(({ value: { link } }) => isAladinBookUrl(link) || isRidiBookUrl(link));
}

/** The books whose covers come from a store that no longer gives them to others. */
export function findYes24CoverBooks(): Promise<BookEntry[]> {
  return locate(BookRepo).find({ filter: like("image", `${new URL(YES24_COVERS).host}/`) });
}
