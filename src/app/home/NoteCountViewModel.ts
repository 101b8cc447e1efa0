import { locate } from "@/platform/locator";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { NoteRepo } from "@/storage/notes/NoteRepo";
import { CountNotesUseCase } from "@/storage/notes/noteUseCases";

/** How many notes a book has; null until it is known. */
export class NoteCountViewModel extends SummaryViewModel<{ noteCount: number | null }> {
  constructor(private readonly bookKey: string) {
    super({ noteCount: null });
  }

  override start(): void {
    this.follow(locate(NoteRepo).changes, ({ record }) => !record || record.value.bid === this.bookKey);
    super.start();
  }

  protected async load() {
    return { noteCount: await locate(CountNotesUseCase).call({ bookKey: this.bookKey }) };
  }
}
