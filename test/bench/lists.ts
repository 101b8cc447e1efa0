import { NOTE_TYPES } from "@/model/notes/NoteType";
import {
  bookOrder,
  bookSortKeys,
  bookSortOfKey,
  doneBookSortKeys,
  giveUpBookSortKeys,
  purchasedBookSortKeys,
} from "@/storage/books/BookSort";
import { type BookFilterOptions, buildBookFilters } from "@/storage/books/bookFilters";
import { noteContentSearchFilter } from "@/storage/notes/noteFilters";
import { combineFiltersAnd, equals } from "@/storage/RecordFilter";
import type { RepoQuery } from "@/storage/RepoQuery";

export interface List {
  name: string;
  query: RepoQuery<string, never>;
}

const SHELVES: [name: string, options: BookFilterOptions, sortKeys: readonly string[]][] = [
  ["all books", { wishlistMode: "excludeWishlist" }, doneBookSortKeys],
  ["not started", { statuses: ["NOT_STARTED"] }, bookSortKeys],
  ["reading", { statuses: ["READING"] }, bookSortKeys],
  ["paused", { statuses: ["PAUSE"] }, bookSortKeys],
  ["finished", { statuses: ["DONE"] }, doneBookSortKeys],
  ["given up", { statuses: ["GIVE_UP"], includeDoneBooks: false }, giveUpBookSortKeys],
  ["wish list", { wishlistMode: "wishlistOnly" }, ["updatedDESC"]],
  ["purchased", { purchasedOnly: true }, purchasedBookSortKeys],
  ["tag", { tag: "#travel" }, bookSortKeys],
];

export const bookLists: List[] = SHELVES.flatMap(([name, options, sortKeys]) =>
  sortKeys.map((key) => ({
    name: `${name}, ${key}`,
    query: {
      filter: combineFiltersAnd(buildBookFilters(options)),
      sort: bookOrder(bookSortOfKey(key)),
      limit: 100,
    },
  })),
);

const newestFirst = { field: "created_at", ascending: false };

export const noteLists: List[] = [
  { name: "all notes", query: { sort: newestFirst, limit: 20 } },
  { name: "liked notes", query: { filter: equals("like", true), sort: newestFirst, limit: 20 } },
  {
    name: "notes with a rare word",
    query: { filter: noteContentSearchFilter("of silence only", NOTE_TYPES), sort: newestFirst, limit: 40 },
  },
];
