import { locate } from "@/platform/locator";
import { ViewModel } from "@/state/ViewModel";
import { NoteRepo } from "@/storage/notes/NoteRepo";
import { noteBookLikeFilter } from "@/storage/notes/noteFilters";
import { inList } from "@/storage/RecordFilter";
import { NoteListLoader, noteOrder } from "./NoteListLoader";

interface BookNotesState {
  /** Notes made since the list began. They stand before the others, whatever the order, so that the reader sees them. */
  newKeys: readonly string[];
}

const PAGE = 10;

/** The notes of a book on its page. */
export class BookNotesViewModel extends ViewModel<BookNotesState> {
  readonly all = new NoteListLoader(
    () => ({ filter: noteBookLikeFilter(this.bookKey), sort: noteOrder(this.sortType) }),
    PAGE,
  );
  readonly fresh = new NoteListLoader(() => ({
    filter: inList("_key", this.state.newKeys),
    sort: noteOrder("CREATED_AT_DESC"),
  }));

  constructor(
    private readonly bookKey: string,
    private sortType: string,
  ) {
    super({ newKeys: [] });
  }

  override start(): void {
    this.all.start();
    this.fresh.start();
    this.own(() => this.all.dispose());
    this.own(() => this.fresh.dispose());
    this.own(
      locate(NoteRepo).changes.listen(({ type, record }) => {
        if (type !== "add" || record?.value.bid !== this.bookKey) return;
        this.setState({ newKeys: [...this.state.newKeys, record.key] });
        void this.fresh.reload();
      }),
    );
  }

  /** Takes the order that the book has now. With another one, the list begins anew. */
  sortBy(sortType: string): void {
    if (sortType === this.sortType) return;
    this.sortType = sortType;
    this.setState({ newKeys: [] });
    void this.fresh.reload();
    void this.all.restart();
  }
}
