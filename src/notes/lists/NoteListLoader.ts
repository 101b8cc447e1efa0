import type { NoteEntry } from "@/model/notes/NoteEntry";
import { locate } from "@/platform/locator";
import { PagedListLoader } from "@/state/PagedListLoader";
import { GetNotesUseCase } from "@/storage/notes/GetNotesUseCase";
import { NoteRepo } from "@/storage/notes/NoteRepo";
import { combineFiltersAnd, inList, type RecordFilter } from "@/storage/RecordFilter";
import type { SortOrder } from "@/storage/RepoQuery";

export interface NoteQuery {
  filter?: RecordFilter;
  sort?: SortOrder;
}

const ORDERS: Record<string, SortOrder> = {
  CREATED_AT_ASC: { field: "created_at", ascending: true },
  CREATED_AT_DESC: { field: "created_at", ascending: false },
  PAGE_ASC: { field: "page", ascending: true },
  PAGE_DESC: { field: "page", ascending: false },
};

/** The order of a stored name; the store's own for one that is unknown. */
export function noteOrder(sortType: string): SortOrder | undefined {
  return ORDERS[sortType];
}

/** A list of notes with their books, in step with the notes. */
export class NoteListLoader extends PagedListLoader<NoteEntry> {
  constructor(queryOf: () => NoteQuery, first = 20) {
    super({
      load: ({ keys, ...page }) => {
        const { filter, sort } = queryOf();
        const wanted = [...(filter ? [filter] : []), ...(keys ? [inList("_key", keys)] : [])];
        return locate(GetNotesUseCase).call({ ...page, sort, filter: combineFiltersAnd(wanted) });
      },
      count: () => locate(NoteRepo).count(queryOf().filter),
      changes: locate(NoteRepo).changes,
      first,
    });
  }
}
