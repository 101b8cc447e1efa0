import { vibrateIfSupported } from "@/platform/vibrate";
import { ViewModel } from "@/state/ViewModel";
import type { BookEntry } from "../items/BookItemLook";

interface BookSelectionState {
  /** Of the chosen books, in the order of their choice. Nothing while a tap opens a book. */
  keys?: ReadonlySet<string>;
}

/** The books of a list that the reader picks out, to do something with all of them. */
export class BookSelection extends ViewModel<BookSelectionState> {
  constructor() {
    super({});
  }

  /** Begins with a book, or ends. */
  readonly toggleMode = ({ key }: BookEntry): void => {
    this.choose(this.state.keys ? undefined : [key]);
  };

  readonly toggle = ({ key }: BookEntry): void => {
    const keys = new Set(this.state.keys);
    if (!keys.delete(key)) keys.add(key);
    this.choose(keys);
  };

  readonly end = (): void => {
    this.choose(undefined);
  };

  choose(keys: Iterable<string> | undefined): void {
    this.setState({ keys: keys && new Set(keys) });
    vibrateIfSupported(20);
  }
}
