import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { SettingsBloc } from "@/state/SettingsBloc";
import { ViewModel } from "@/state/ViewModel";
import { isMotionReduced } from "@/ui/motion/isMotionReduced";
import { PickRandomBookUseCase } from "./PickRandomBookUseCase";

export type RandomDrawPhase =
  "initial" | "noBook" | "entrance" | "selection" | "dismiss" | "showSelectedBook" | "restart";

interface RandomDrawState {
  phase: RandomDrawPhase;
  /** The reader has pulled a card out of the fan. */
  firstTapDone: boolean;
  drawnBook: KeyedRecord<string, BookModel> | null;
}

/** How long the chosen card spins. */
const REVEAL = 3000;

/** The book is drawn while the cards are dealt; which card the reader takes only decides which one shows it. */
export class RandomDrawViewModel extends ViewModel<RandomDrawState> {
  constructor(
    private readonly collectionKey?: string,
    private readonly pickBook = locate(PickRandomBookUseCase),
  ) {
    super({ phase: "initial", firstTapDone: false, drawnBook: null });
  }

  setPhase(phase: RandomDrawPhase): void {
    if (phase === "entrance") void this.draw();
    // The cards may still be on their way when it turns out that there is nothing to draw.
    else if (this.state.phase !== "noBook") this.setState({ phase });
  }

  setFirstTapDone(firstTapDone: boolean): void {
    this.setState({ firstTapDone });
  }

  reveal(): void {
    this.setPhase("dismiss");
    this.after(isMotionReduced() ? 0 : REVEAL, () => this.setPhase("showSelectedBook"));
  }

  private async draw(): Promise<void> {
    this.setState({ phase: "entrance", firstTapDone: false, drawnBook: null });
    const { includeWishlistInNotStartedBooks: includeWishlist } = locate(SettingsBloc).settings;
    const pick = () => this.pickBook.call({ collectionKey: this.collectionKey, includeWishlist });
    try {
      await this.latest("draw", pick, (drawnBook) =>
        this.setState(drawnBook ? { drawnBook } : { phase: "noBook" }),
      );
    } catch (error) {
      logError("No book could be drawn", error);
      this.setState({ phase: "noBook" });
    }
  }
}
