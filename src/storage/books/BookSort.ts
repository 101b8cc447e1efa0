import type { SortOrder } from "../RepoQuery";

/** The order of a book list. */
export interface BookSort {
  /** A field of the stored book; an empty one leaves the order to the time when books were added. */
  field: string;
  ascending: boolean;
  /** Whether authors are sorted by the last word of their name. */
  nameFirst: boolean;
}

const FIELDS: Readonly<Record<string, string>> = {
  done: "last_finished_read_date",
  title: "title",
  star: "last_read_done_star",
  author: "authors",
  created: "created_at",
  updated: "updated_at",
  giveUp: "last_give_up_date",
  page: "real_total_page",
  purchaseDate: "last_purchase_date",
  purchasePrice: "last_purchase_price",
  seriesNumber: "series_number",
};

const bothWays = <N extends string>(...names: N[]) =>
  names.flatMap((name) => [`${name}DESC`, `${name}ASC`] as const);

/** The sort keys that the menus offer, in their order. */
export const doneBookSortKeys = bothWays("done", "updated", "created", "title", "star", "author", "page");
export const bookSortKeys = bothWays("updated", "created", "title", "author", "page");
export const giveUpBookSortKeys = bothWays("giveUp", "title", "author", "page");
export const purchasedBookSortKeys = bothWays("purchaseDate", "purchasePrice", "updated", "created", "title");

function bookSortFieldOfKey(key: string): string {
  const [, name = ""] = /^(.+?)(?:DESC|ASC)$/.exec(key) ?? [];
  return Object.hasOwn(FIELDS, name) ? FIELDS[name]! : "";
}

function isAscendingBookSortKey(key: string): boolean {
  return key.endsWith("ASC") && bookSortFieldOfKey(key) !== "";
}

export function bookSortOfKey(key: string, nameFirst = true): BookSort {
  return { field: bookSortFieldOfKey(key), ascending: isAscendingBookSortKey(key), nameFirst };
}

/** The order as the store keeps it. */
export function bookOrder({ field, ascending, nameFirst }: BookSort): SortOrder {
  if (field === "authors") {
    const direction = ascending ? "ascending" : "descending";
    return { field: `${nameFirst ? "family_names" : "authors"}_${direction}`, ascending };
  }
  // Books that were never finished come last in both directions.
  if (field === "last_finished_read_date" && ascending) return { field: "finished_or_never", ascending };
  return { field, ascending };
}
