import type { SettingsModel } from "@/model/settings/SettingsModel";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { bookSortOfKey } from "@/storage/books/BookSort";
import type { BookFilterOptions } from "@/storage/books/bookFilters";

/** Which books a list has, and in which order. */
export interface BookQuery extends BookFilterOptions {
  sortKey: string;
}

/** The query of a list as the reader's settings want it now. */
export function sortedQuery(queryOf: (settings: SettingsModel) => BookQuery) {
  const { settings } = locate(SettingsBloc);
  const { sortKey, ...filter } = queryOf(settings);
  return { ...filter, sort: bookSortOfKey(sortKey, settings.isNameFirst) };
}
