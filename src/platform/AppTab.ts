import { type DatabaseFiles, DiskFullError } from "./database";
import { type CallEngine, databaseFiles, type EngineMethod } from "./databaseFiles";
import type { FromWorker, ToWorker } from "./databaseWorker";
import { logError } from "./log";

/**
 * - "elsewhere": the app is open in another tab, which can be taken over.
 * - "taken over": another tab took over from this one. After taking over again the app must start anew,
 *   since everything may have changed meanwhile.
 */
type TabState = "starting" | "open" | "elsewhere" | "taken over" | "failed";

/** This tab's hold on the reader's data: one tab at a time has it. */
export class AppTab {
  /** Requests wait until the tab is open. */
  readonly databases: DatabaseFiles;

  private state: TabState = "starting";
  private readonly listeners = new Set<() => void>();
  private readonly savers = new Set<() => unknown>();
  private readonly asked = new Map<number, { resolve(result: unknown): void; reject(error: Error): void }>();
  private lastId = 0;

  /** Once for the page: who still looks for it when this tab has given way must not get another one, and wait there. */
  static open(): AppTab {
    return new AppTab(new Worker(new URL("./databaseWorker.ts", import.meta.url), { type: "module" }));
  }

  constructor(private readonly worker: Worker) {
    this.worker.onmessage = ({ data }: MessageEvent<FromWorker>) => this.hear(data);
    this.worker.onerror = () => {
      // Without its script the worker can't say so itself.
      if (this.state === "starting") this.setState("failed");
    };
    const ask = (method: EngineMethod, ...args: unknown[]) =>
      new Promise((resolve, reject) => {
        const id = this.lastId++;
        this.asked.set(id, { resolve, reject });
        this.tell({ id, method, args });
      });
    this.databases = databaseFiles(ask as CallEngine);
  }

  readonly getState = (): TabState => this.state;

  readonly subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

  /** Asks the other tab to step back, and opens here. */
  takeOver(): void {
    this.tell("take over");
  }

  /** Runs before this tab steps back, which waits for it, but no longer than two seconds. */
  saveBeforeGivingWay(save: () => unknown): () => void {
    this.savers.add(save);
    return () => this.savers.delete(save);
  }

  private async hear(message: FromWorker): Promise<void> {
    if (message === "asked to give way") {
      await Promise.allSettled([...this.savers].map(async (save) => save()));
      this.tell("give way");
      return;
    }
    if ("state" in message) {
      if (message.state === "failed") logError("The databases can't be opened:", message.error);
      this.setState(message.state);
      return;
    }
    const { resolve, reject } = this.asked.get(message.id)!;
    this.asked.delete(message.id);
    if ("result" in message) resolve(message.result);
    else reject(message.diskFull ? new DiskFullError(message.error) : new Error(message.error));
  }

  private setState(state: TabState): void {
    this.state = state;
    for (const listener of [...this.listeners]) listener();
  }

  private tell(message: ToWorker): void {
    this.worker.postMessage(message);
  }
}
