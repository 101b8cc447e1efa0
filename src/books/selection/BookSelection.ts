import type { BookEntry } from "@/model/books/BookEntry";
import { locate } from "@/platform/locator";
import { vibrateIfSupported } from "@/platform/vibrate";
import { type BookChange, followBooks } from "@/state/followBooks";
import { ViewModel } from "@/state/ViewModel";
import { BookRepo } from "@/storage/books/BookRepo";

interface BookSelectionState {
  /** Of the chosen books, in the order of their choice. Nothing while a tap opens a book. */
  keys?: ReadonlySet<string>;
}

/** The books of a list that the reader picks out, to do something with all of them. */
export class BookSelection extends ViewModel<BookSelectionState> {
  constructor() {
    super({});
  }

  override start(): void {
    this.own(followBooks(locate(BookRepo), async (changes) => this.forgetDeleted(changes)));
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

  private forgetDeleted(changes: readonly BookChange[]): void {
    const keys = new Set(this.state.keys);
    for (const { type, record } of changes) if (type === "delete") keys.delete(record!.key);
    if (keys.size < (this.state.keys?.size ?? 0)) this.setState({ keys });
  }
}
