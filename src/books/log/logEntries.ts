import { isSameValue } from "@/model/isSameValue";
import type { RecordBaseModel } from "@/model/RecordBaseModel";
import { listWithoutIndex } from "@/state/listChanges";

/**
 * Changes a book's list of purchases or rentals, whichever state it is in by then. Answers `false` when that could not be
 * stored: the reader knows, and what he entered should stay where it is.
 */
export type ChangeLog<T> = (edit: (entries: readonly T[]) => readonly T[]) => unknown;

export interface LogProps<T> {
  /** In the order in which they were entered. */
  entries: readonly T[];
  onChange: ChangeLog<T>;
  /** For a log that is one of many things on its page. */
  isCompact?: boolean;
}

/** Puts `entered` in the place of an entry, or behind the last one when there is none. */
export function putEntry<T extends RecordBaseModel>(
  entries: readonly T[],
  entry: T | null,
  entered: T,
): readonly T[] {
  const place = entry ? placeOf(entries, entry) : -1;
  return place < 0 ? [...entries, entered] : entries.with(place, entered);
}

export function removeEntry<T extends RecordBaseModel>(entries: readonly T[], entry: T): readonly T[] {
  return listWithoutIndex(entries, placeOf(entries, entry));
}

/** The list may have been read anew since, and the entry changed elsewhere. */
function placeOf<T extends RecordBaseModel>(entries: readonly T[], entry: T): number {
  const place = entries.findIndex((each) => isSameValue(each, entry));
  return place < 0 ? entries.findIndex(({ createdAt }) => createdAt === entry.createdAt) : place;
}
