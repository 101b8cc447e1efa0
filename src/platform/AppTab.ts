import { type DatabaseFiles, DiskFullError } from "./database";
import { type CallEngine, databaseFiles, type EngineMethod } from "./databaseFiles";
import type { DatabaseRequest, FromWorker, ToWorker } from "./databaseWorker";
import { logError } from "./log";
import { isWebKit } from "./webKit";

/**
 * - "elsewhere": the app is open in another tab, which can be taken over.
 * - "unanswered": that tab was asked to step back, and did not.
 * - "taken over": another tab took over from this one. After taking over again the app must start anew,
 *   since everything may have changed meanwhile.
 */
type TabState = "starting" | "open" | "elsewhere" | "unanswered" | "taken over" | "failed";

interface Asked {
  request: DatabaseRequest;
  resolve(result: unknown): void;
  reject(error: Error): void;
}

/** The page that was left last and kept. Gone once another one has opened the databases. */
const LAST_LEFT = "last_left_page";

/** This tab's hold on the reader's data: one tab at a time has it. */
export class AppTab {
  /** Requests wait until the tab is open. */
  readonly databases: DatabaseFiles;

  private state: TabState = "starting";
  private readonly listeners = new Set<() => void>();
  private readonly savers = new Set<() => unknown>();
  private readonly asked = new Map<number, Asked>();
  private lastId = 0;
  private worker: Worker;

  /** Once for the page: who still looks for it when this tab has given way must not get another one, and wait there. */
  static open(): AppTab {
    const tab = new AppTab(
      (name) => new Worker(new URL("./databaseWorker.ts", import.meta.url), { type: "module", name }),
    );
    if (isWebKit()) tab.letGoWhenLeft();
    return tab;
  }

  constructor(private readonly openWorker: (name: string) => Worker) {
    this.worker = this.startWorker([]);
    this.databases = databaseFiles(this.ask as CallEngine);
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

  private startWorker(openBefore: string[]): Worker {
    const worker = this.openWorker(JSON.stringify(openBefore));
    worker.onmessage = ({ data }: MessageEvent<FromWorker>) => this.hear(data);
    worker.onerror = () => {
      // Without its script the worker can't say so itself.
      if (this.state === "starting") this.setState("failed");
    };
    return worker;
  }

  /** Goes on with a new worker. What the old one has not answered, it has not done. */
  private replaceWorker(openBefore: string[]): void {
    const unanswered = [...this.asked.values()];
    this.worker.terminate();
    this.setState("starting");
    this.worker = this.startWorker(openBefore);
    for (const { request } of unanswered) this.tell(request);
  }

  /**
   * Safari keeps a page that is left as it is, together with its worker and the files that this has open: no other page
   * could open them. So they are let go, and the page goes on with them when the reader comes back.
   */
  private letGoWhenLeft(): void {
    const page = crypto.randomUUID();
    const isLastLeft = () => localStorage.getItem(LAST_LEFT) === page;
    this.subscribe(() => {
      if (this.state === "open" && !isLastLeft()) localStorage.removeItem(LAST_LEFT);
    });
    window.addEventListener("pagehide", ({ persisted }) => {
      if (!persisted) return;
      if (this.state !== "open") {
        // It would be kept in the middle of taking hold.
        this.worker.terminate();
        localStorage.removeItem(LAST_LEFT);
        return;
      }
      const letGo = () => this.tell("let go");
      // What is written as the page is hidden comes first.
      if (document.hidden) letGo();
      else document.addEventListener("visibilitychange", letGo, { once: true });
      localStorage.setItem(LAST_LEFT, page);
    });
    window.addEventListener("pageshow", ({ persisted }) => {
      if (!persisted || isLastLeft()) return;
      // Everything may have changed meanwhile, so this page must write nothing more.
      this.worker.terminate();
      location.reload();
    });
  }

  private readonly ask = (method: EngineMethod, ...args: unknown[]) =>
    new Promise((resolve, reject) => {
      const request = { id: this.lastId++, method, args };
      this.asked.set(request.id, { request, resolve, reject });
      this.tell(request);
    });

  private async hear(message: FromWorker): Promise<void> {
    if (message === "asked to give way") {
      await Promise.allSettled([...this.savers].map(async (save) => save()));
      this.tell("give way");
      return;
    }
    if ("ended" in message) return this.replaceWorker(message.ended);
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
