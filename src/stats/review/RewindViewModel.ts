import { listenVisibility } from "@/platform/appVisibility";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { SettingsBloc } from "@/state/SettingsBloc";
import { ViewModel } from "@/state/ViewModel";

interface RewindState {
  /** The card that is shown. */
  index: number;
  /** Rises whenever a card begins, also when the same one begins anew. */
  turn: number;
}

const CARD_TIME = 5000;

/** Shows card after card, each for five seconds or until the reader goes on. */
export class RewindViewModel extends ViewModel<RewindState> {
  private timer: ReturnType<typeof setTimeout> | undefined;
  private isFinished = false;

  constructor(
    private readonly year: number,
    private readonly count: number,
    private readonly finish: () => void,
  ) {
    super({ index: 0, turn: 0 });
  }

  override start(): void {
    this.markSeen();
    this.own(() => clearTimeout(this.timer));
    // Who comes back to the app sees his card from its beginning.
    this.own(
      listenVisibility((isVisible) => (isVisible ? this.show(this.state.index) : clearTimeout(this.timer))),
    );
    this.wait();
  }

  showNextCard(): void {
    if (this.state.index < this.count - 1) this.show(this.state.index + 1);
    else if (!this.isFinished) {
      this.isFinished = true;
      this.finish();
    }
  }

  /** Before the first card there is none: it begins anew. */
  showPreviousCard(): void {
    this.show(Math.max(this.state.index - 1, 0));
  }

  private show(index: number): void {
    this.setState({ index, turn: this.state.turn + 1 });
    this.wait();
  }

  private wait(): void {
    clearTimeout(this.timer);
    // Without cards there is nothing to wait for.
    if (this.count > 0) this.timer = setTimeout(() => this.showNextCard(), CARD_TIME);
  }

  private markSeen(): void {
    const bloc = locate(SettingsBloc);
    if (bloc.settings.checkedRewinds.includes(this.year)) return;
    bloc.setUnsaved("checkedRewinds", [...bloc.settings.checkedRewinds, this.year]);
    bloc.update().catch((error) => logError("The year stays marked as new", error));
  }
}
