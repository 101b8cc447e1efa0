import { EventStream } from "@/platform/EventStream";

type SyncEvent =
  /** A change waits for its upload. */
  | { type: "recordsChanged" }
  | { type: "start" }
  | { type: "stop" }
  | { type: "reuploadDb"; running: boolean };

/** What the app tells the sync engine. */
export class SyncEventBus extends EventStream<SyncEvent> {}
