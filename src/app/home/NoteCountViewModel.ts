import { locate } from "@/state/locator";
import { NoteRepo } from "@/storage/notes/NoteRepo";
import { CountNotesUseCase } from "@/storage/notes/noteUseCases";
import { HomeCardViewModel } from "./HomeCardViewModel";

/** How many notes a book has; null until it is known. */
export class NoteCountViewModel extends HomeCardViewModel<{ noteCount: number | null }> {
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
