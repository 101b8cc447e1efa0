import { EventStream } from "@/platform/EventStream";

type SyncEvent =
  /** A change waits for its upload. */
  | { type: "recordsChanged" }
  | { type: "start" }
  /** Whoever listens hands over what he still has to finish. */
  | { type: "stop"; waitFor: (work: Promise<void>) => void }
  | { type: "reuploadDb"; running: boolean };

/** What the app tells the sync engine. */
export class SyncEventBus extends EventStream<SyncEvent> {
  /** From a stop to the next start: the engine may only come to life in between. */
  isStopped = false;

  override send(event: SyncEvent): void {
    if (event.type === "stop" || event.type === "start") this.isStopped = event.type === "stop";
    super.send(event);
  }

  /** Resolves once nothing of the sync touches the databases any more. */
  async stop(): Promise<void> {
    const unfinished: Promise<void>[] = [];
    this.send({ type: "stop", waitFor: (work) => unfinished.push(work) });
    await Promise.all(unfinished);
  }
}
