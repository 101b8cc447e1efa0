import { Debouncer } from "./Debouncer";

/** What the reader types to search a list. */
export class TypedQuery {
  text = "";
  private readonly typing: Debouncer<string>;

  constructor(
    pauseMillis: number,
    private readonly search: () => unknown,
  ) {
    this.typing = new Debouncer(pauseMillis, this.find);
  }

  /** Searches once the reader pauses. */
  readonly type = (text: string): void => {
    this.typing.trigger(text);
  };

  readonly find = (text: string): void => {
    this.cancel();
    if (text.trim() === this.text) return;
    this.text = text.trim();
    this.search();
  };

  cancel(): void {
    this.typing.cancel();
  }
}
