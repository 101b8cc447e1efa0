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
  /** The same question in SQL, asked of a table that has nothing but the records' JSON. */
  plain: string;
}

const has = (field: string, value: string) =>
  `exists (select 1 from json_each(record.value, '$.${field}') as each where each.value = '${value}')`;

interface PlainQuestion {
  condition?: string;
  /** A field of the record. */
  sort: string;
  ascending: boolean;
  limit: number;
}

function plainSql(store: string, { condition = "true", sort, ascending, limit }: PlainQuestion): string {
  const order = [`record.value ->> '$.${sort}'`, "record.value ->> '$.created_at'", "key"];
  const by = order.map((column) => `${column} ${ascending ? "asc" : "desc"}`).join(", ");
  return `select key, value from plain_${store} as record where ${condition} order by ${by} limit ${limit}`;
}

const SHELVES: [name: string, options: BookFilterOptions, plain: string, sortKeys: readonly string[]][] = [
  [
    "all books",
    { wishlistMode: "excludeWishlist" },
    "not ifnull(record.value ->> '$.wishlist', 0)",
    doneBookSortKeys,
  ],
  ["not started", { statuses: ["NOT_STARTED"] }, has("status_list", "NOT_STARTED"), bookSortKeys],
  ["reading", { statuses: ["READING"] }, has("status_list", "READING"), bookSortKeys],
  ["paused", { statuses: ["PAUSE"] }, has("status_list", "PAUSE"), bookSortKeys],
  ["finished", { statuses: ["DONE"] }, has("status_list", "DONE"), doneBookSortKeys],
  [
    "given up",
    { statuses: ["GIVE_UP"], includeDoneBooks: false },
    `${has("status_list", "GIVE_UP")} and record.value ->> '$.last_read_done_date' is null`,
    giveUpBookSortKeys,
  ],
  ["wish list", { wishlistMode: "wishlistOnly" }, "record.value ->> '$.wishlist'", ["updatedDESC"]],
  [
    "purchased",
    { purchasedOnly: true },
    "json_array_length(record.value, '$.purchases') > 0",
    purchasedBookSortKeys,
  ],
  [
    "tag",
    { tag: "#travel" },
    "instr(' ' || (record.value ->> '$.tags') || ' ', ' #travel ') > 0",
    bookSortKeys,
  ],
];

export const bookLists: List[] = SHELVES.flatMap(([name, options, condition, sortKeys]) =>
  sortKeys.map((key) => {
    const sort = bookSortOfKey(key);
    return {
      name: `${name}, ${key}`,
      query: { filter: combineFiltersAnd(buildBookFilters(options)), sort: bookOrder(sort), limit: 100 },
      plain: plainSql("books", { condition, sort: sort.field, ascending: sort.ascending, limit: 100 }),
    };
  }),
);

const newestFirst = { field: "created_at", ascending: false };
const newest = (limit: number, condition?: string) =>
  plainSql("notes", { condition, sort: "created_at", ascending: false, limit });

export const noteLists: List[] = [
  { name: "all notes", query: { sort: newestFirst, limit: 20 }, plain: newest(20) },
  {
    name: "liked notes",
    query: { filter: equals("like", true), sort: newestFirst, limit: 20 },
    plain: newest(20, "record.value ->> '$.like'"),
  },
];

export const noteSearch: List = {
  name: "notes with a rare word",
  query: { filter: noteContentSearchFilter("of silence only", NOTE_TYPES), sort: newestFirst, limit: 40 },
  plain: newest(40, "instr(lower(record.value ->> '$.content_quill'), 'of silence only') > 0"),
};
