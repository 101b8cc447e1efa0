import { locate } from "@/platform/locator";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { NoteRepo } from "@/storage/notes/NoteRepo";
import { CountNotesUseCase } from "@/storage/notes/noteUseCases";

/** How many notes the reader likes; null until it is known. */
export class LikedNotesCountViewModel extends SummaryViewModel<{ likedCount: number | null }> {
  constructor() {
    super({ likedCount: null });
  }

  override start(): void {
    this.follow(locate(NoteRepo).changes);
    super.start();
  }

  protected async load() {
    return { likedCount: await locate(CountNotesUseCase).call({ liked: true }) };
  }
}
