import type { BookType } from "@/model/books/BookType";
import { barcodeOfIsbn } from "@/model/books/isbn";
import type { ReadStatus } from "@/model/books/ReadStatus";
import {
  combineFiltersOr,
  equals,
  inList,
  isNull,
  like,
  notEquals,
  type RecordFilter,
} from "../RecordFilter";

type WishlistMode = "all" | "excludeWishlist" | "wishlistOnly";

/** Which books a list shows; what is left out sets no condition. */
export interface BookFilterOptions {
  /** Of these books only. */
  keys?: readonly string[];
  /** Looked for in all that names a book, letter case aside. */
  query?: string;
  statuses?: readonly ReadStatus[];
  bookTypes?: readonly BookType[];
  wishlistMode?: WishlistMode;
  collectionKey?: string;
  seriesKey?: string;
  /** Without the books of this collection, or of this series. */
  outsideCollection?: string;
  outsideSeries?: string;
  tag?: string;
  purchasedOnly?: boolean;
  /** Off: without books that were ever read to the end. */
  includeDoneBooks?: boolean;
}

const SEARCHED = "isbn title publisher tags authors translators illustrators narrators".split(" ");

export function buildBookFilters({
  keys,
  query = "",
  statuses = [],
  bookTypes = [],
  wishlistMode = "all",
  collectionKey,
  seriesKey,
  outsideCollection,
  outsideSeries,
  tag,
  purchasedOnly = false,
  includeDoneBooks = true,
}: BookFilterOptions): RecordFilter[] {
  const filters: RecordFilter[] = [];
  if (keys) filters.push(inList("_key", keys));
  if (query !== "") {
    filters.push(combineFiltersOr([...SEARCHED.map((field) => like(field, query)), ...isbnFilters(query)]));
  }
  if (statuses.length > 0) {
    filters.push(
      combineFiltersOr(statuses.map((status) => equals("status_list", status, { anyInList: true }))),
    );
  }
  if (bookTypes.length > 0) filters.push(inList("book_type", bookTypes));
  if (wishlistMode === "wishlistOnly") filters.push(equals("wishlist", true));
  if (wishlistMode === "excludeWishlist") {
    filters.push(combineFiltersOr([equals("wishlist", false), isNull("wishlist")]));
  }
  if (collectionKey !== undefined)
    filters.push(equals("collection_keys", collectionKey, { anyInList: true }));
  if (seriesKey !== undefined) filters.push(equals("series_key", seriesKey));
  if (outsideCollection !== undefined)
    filters.push(notEquals("collection_keys", outsideCollection, { anyInList: true }));
  if (outsideSeries !== undefined) filters.push(notEquals("series_key", outsideSeries));
  if (tag !== undefined) filters.push(tagFilter(tag));
  if (purchasedOnly) filters.push(equals("is_purchased", true));
  if (!includeDoneBooks) filters.push(isNull("last_read_done_date"));
  return filters;
}

/** The books with an ISBN, in whichever form they and the text have it; no condition for a text that is none. */
export function isbnFilters(text: string): RecordFilter[] {
  const isbn = barcodeOfIsbn(text);
  return /^\d{13}$/.test(isbn) ? [equals("isbn", isbn)] : [];
}

/** The books that have the tag as a whole word. */
export function tagFilter(tag: string): RecordFilter {
  return equals("tags", tag, { anyInList: true });
}
