import type { NoteType } from "@/model/notes/NoteType";
import { combineFiltersAnd, equals, inList, like, type RecordFilter } from "../RecordFilter";

/** The notes of a book, or the liked ones, or both; all without either. */
export function noteBookLikeFilter(bookKey?: string, liked?: boolean): RecordFilter {
  return combineFiltersAnd([
    ...(bookKey === undefined ? [] : [equals("bid", bookKey)]),
    ...(liked === undefined ? [] : [equals("like", liked)]),
  ]);
}

/** The notes of the types whose words hold the text. */
export function noteContentSearchFilter(text: string, types: readonly NoteType[]): RecordFilter {
  return combineFiltersAnd([like("content", text), inList("type", types)]);
}
