import type { SearchSource } from "@/model/books/SearchSource";

/** Where a search stands in a group of book stores that can stand in for each other. */
export interface SearchSiteCursor {
  /** The preferred one first. */
  sources: readonly SearchSource[];
  /** The store in use. */
  index: number;
  /** The next page to fetch, from 1. */
  page: number;
  /** The results so far. */
  count: number;
}

export const newCursor = (...sources: SearchSource[]): SearchSiteCursor => ({
  sources,
  index: 0,
  page: 1,
  count: 0,
});

export function nextSiteIndex({ index, sources }: SearchSiteCursor): number {
  return (index + 1) % sources.length;
}
