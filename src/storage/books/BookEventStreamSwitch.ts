import { EventStream } from "@/platform/EventStream";

/**
 * Tells those who keep lists in step with the books to stop following them, and to follow again. While hundreds of books
 * are rewritten, each of them would set off a recount.
 */
export class BookEventStreamSwitch extends EventStream<"cancelBookEventStream" | "listenBookEventStream"> {
  private running = 0;

  async whilePaused<T>(work: () => Promise<T>): Promise<T> {
    if (this.running++ === 0) this.send("cancelBookEventStream");
    try {
      return await work();
    } finally {
      if (--this.running === 0) this.send("listenBookEventStream");
    }
  }
}
