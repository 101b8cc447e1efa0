import type { BareAnswer, BareTask } from "./bareWorker";

/** Runs statements in the engine alone, and tells the milliseconds that they took there. */
export class BareEngine {
  private readonly worker = new Worker(new URL("./bareWorker.ts", import.meta.url), { type: "module" });
  private readonly asked = new Map<number, (ms: number) => void>();
  private lastId = 0;

  constructor() {
    this.worker.onmessage = ({ data }: MessageEvent<BareAnswer>) => this.asked.get(data.id)!(data.ms);
  }

  run(
    database: string,
    sql: string,
    runs: unknown[][] = [[]],
    options: Pick<BareTask, "also" | "together" | "readRecords"> = {},
  ): Promise<number> {
    const id = this.lastId++;
    this.worker.postMessage({ id, database, sql, runs, ...options } satisfies BareTask);
    return new Promise((resolve) => this.asked.set(id, resolve));
  }
}
