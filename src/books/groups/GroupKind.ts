import type { ReactNode } from "react";
import type { KeyedRecord } from "@/model/KeyedRecord";
import type { Class } from "@/platform/locator";
import type { GroupModel, GroupsWithBooksUseCase } from "@/storage/groups/GroupsWithBooksUseCase";
import type { SyncingRepo } from "@/storage/SyncingRepo";
import type { DisplayOptions } from "../shelf/BookListVariant";

/** What differs between collections and series, for whatever lists them. */
export interface GroupKind<G extends GroupModel> {
  /** The keys of its texts begin with it. */
  name: "collection" | "series";
  renameText: "collection.edit.title" | "series.edit.name";
  repo: Class<SyncingRepo<G>>;
  withBooks: Class<GroupsWithBooksUseCase<G>>;
  update: Class<{ change(key: string, edit: (group: G) => void): Promise<unknown> }>;
  delete: Class<{ call(group: KeyedRecord<string, G>): Promise<void> }>;
  /** Where the order of the groups is kept, and that of their books. */
  sortSetting: "collectionSortType" | "seriesSortType";
  bookSortSetting: "booksOnCollectionSortType" | "booksOnSeriesSortType";
  /** How the books of one are shown. */
  options: DisplayOptions;
  listPage: "collection_list" | "series_list";
  searchPage: "collection_search" | "series_search";
  open: (group: KeyedRecord<string, G>) => void;
  /** Asks for the name of a new one. */
  add: () => Promise<KeyedRecord<string, G> | undefined>;
  badge?: (group: G) => ReactNode;
}
