import { recordError } from "@/cloud/crashReports";
import type { EventStream, Unsubscribe } from "@/platform/EventStream";

const SOON_MS = 2_000;

/** Shows what features have to say over the main page: one thing at a time, in the order of arrival. */
export class MainPopupListener<E> {
  private readonly pending: E[] = [];
  private readonly stopListening: Unsubscribe;
  private isDisposed = false;
  private lastOnce = 0;

  constructor(
    events: EventStream<E>,
    /** Resolves when the next one may come. */
    private readonly show: (event: E) => Promise<void>,
    private readonly lockPassed: () => Promise<void>,
    /** Of these, one says it all: none follows while another waits or is shown, nor right behind it. */
    private readonly isOnce: (event: E) => boolean = () => false,
  ) {
    this.stopListening = events.listen((event) => {
      if (isOnce(event) && (this.pending.some(isOnce) || Date.now() - this.lastOnce < SOON_MS)) return;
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
      if (this.isOnce(this.pending.shift()!)) this.lastOnce = Date.now();
    }
  }
}
