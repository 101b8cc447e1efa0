import { recordError } from "@/cloud/crashReports";
import type { EventStream, Unsubscribe } from "@/platform/EventStream";

/** Shows what features have to say over the main page: one thing at a time, in the order of arrival. */
export class MainPopupListener<E> {
  private readonly pending: E[] = [];
  private readonly stopListening: Unsubscribe;
  private isDisposed = false;

  constructor(
    events: EventStream<E>,
    /** Resolves when the next one may come. */
    private readonly show: (event: E) => Promise<void>,
    private readonly lockPassed: () => Promise<void>,
  ) {
    this.stopListening = events.listen((event) => {
      this.pending.push(event);
      if (this.pending.length === 1) void this.showAll();
    });
  }

  dispose(): void {
    this.isDisposed = true;
    this.stopListening();
  }

  private async showAll(): Promise<void> {
    while (this.pending.length > 0) {
      await this.lockPassed();
      if (this.isDisposed) return;
      // One that fails must not keep the others from the reader.
      await this.show(this.pending[0]!).catch(recordError);
      this.pending.shift();
    }
  }
}
