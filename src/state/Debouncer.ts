/**
 * Hands on the last of a burst of values, once it has been quiet for a time. A value that was the last one already
 * does nothing; without values (`Debouncer<void>`) every trigger counts.
 */
export class Debouncer<T> {
  private latest: T | undefined;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly quietMillis: number,
    private readonly callback: (value: T) => void,
  ) {}

  trigger(value: T): void {
    if (value !== undefined && value === this.latest) return;
    this.latest = value;
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.callback(value), this.quietMillis);
  }

  cancel(): void {
    clearTimeout(this.timer);
    this.latest = undefined;
  }
}
