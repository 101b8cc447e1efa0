import { isSameValue } from "@/model/isSameValue";
import { NOTE_TYPES, type NoteType } from "@/model/notes/NoteType";
import { TypedQuery } from "@/state/TypedQuery";
import { ViewModel } from "@/state/ViewModel";
import { noteContentSearchFilter } from "@/storage/notes/noteFilters";
import { NoteListLoader } from "./NoteListLoader";

const TYPING_PAUSE = 200;
const PAGE = 40;

interface NoteSearchState {
  types: readonly NoteType[];
}

/** A search in the words of all notes. It begins with those that were changed last. */
export class NoteSearch extends ViewModel<NoteSearchState> {
  readonly typed = new TypedQuery(TYPING_PAUSE, () => this.notes.restart());
  readonly notes = new NoteListLoader(
    () => ({
      filter: noteContentSearchFilter(this.typed.text, this.state.types),
      sort: { field: "updated_at", ascending: false },
    }),
    PAGE,
  );

  constructor() {
    super({ types: NOTE_TYPES });
  }

  override start(): void {
    this.notes.start();
    this.own(() => this.notes.dispose());
    this.own(() => this.typed.cancel());
  }

  /** Why there may be nothing, where it isn't the words. */
  readonly emptyReason = (): "start" | "filtered" | undefined => {
    if (this.state.types.length < NOTE_TYPES.length) return "filtered";
    return this.typed.text === "" ? "start" : undefined;
  };

  filter(types: readonly NoteType[]): void {
    if (isSameValue(types, this.state.types)) return;
    this.setState({ types });
    void this.notes.restart();
  }
}
