import { locate } from "@/platform/locator";
import { CloudConnection } from "./CloudConnection";

type JsonMap = Record<string, unknown>;

/** What became of one change: taken at a time, refused, or held back behind a refused one of the same record. */
export interface ChangeResult {
  id: string;
  uploaded_at?: number;
  error?: "invalid" | "too-large" | "held";
}

export interface ChangeRange {
  /** Times of upload in epoch milliseconds; neither is included. */
  after: number;
  before?: number;
  limit: number;
}

/** The account's change records, in the one order in which the server took them. */
export class ChangeCloud {
  constructor(private readonly connection = locate(CloudConnection)) {}

  /** Up to 500 of them, and up to 1 MB. One result each, in the same order. */
  async upload(changes: readonly JsonMap[]): Promise<ChangeResult[]> {
    const request = { method: "POST", json: { changes } } as const;
    return (await this.connection.ask<{ results: ChangeResult[] }>("changes", request)).results;
  }

  async read({ after, before, limit }: ChangeRange): Promise<JsonMap[]> {
    const query = new URLSearchParams({ after: String(after), limit: String(limit) });
    if (before !== undefined) query.set("before", String(before));
    return (await this.connection.ask<{ changes: JsonMap[] }>(`changes?${query}`)).changes;
  }

  async count(): Promise<number> {
    const { count } = await this.connection.ask("changes/count");
    if (!Number.isInteger(count)) throw new TypeError("The server did not count the changes");
    return count as number;
  }

  /** Up to when the server had taken changes a while ago, in milliseconds. Its own clock counts. */
  async lastTime(ago = 0): Promise<number> {
    const answer = await this.connection.request("changes/last");
    const now = Date.parse(answer.headers.get("Date") ?? "") || Date.now();
    const { time } = await answer.json();
    return ago > 0 ? Math.min(time, now - ago) : time;
  }

  /** Those that were uploaded up to a time, that one included. */
  async deleteUntil(time: number): Promise<void> {
    await this.connection.ask(`changes?until=${time}`, { method: "DELETE" });
  }
}
