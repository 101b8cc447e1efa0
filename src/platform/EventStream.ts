import { logError } from "./log";

export type Unsubscribe = () => void;

/** A stream of events for any number of listeners. One that fails does not keep the event from the others. */
export class EventStream<E> {
  private readonly listeners = new Set<(event: E) => void>();

  listen(listener: (event: E) => void): Unsubscribe {
    // A wrapper, so that one function may listen twice and leave once.
    const entry = (event: E) => listener(event);
    this.listeners.add(entry);
    return () => this.listeners.delete(entry);
  }

  send(event: E): void {
    for (const listener of [...this.listeners]) {
      try {
        listener(event);
      } catch (error) {
        logError("A listener failed", error);
      }
    }
  }

  close(): void {
    this.listeners.clear();
  }
}
