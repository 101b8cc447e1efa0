import type { Kysely } from "kysely";
import { getVapidHeaders } from "web-push";
import type { Tables } from "../storage/tables.ts";

export interface PushKeys {
  publicKey: string;
  privateKey: string;
}

/** A push that comes early would find nothing due. */
const LATE_MS = 2000;
/** So soon an instance takes over what another one left. */
const LONGEST_WAIT_MS = 60_000;
/** A notice that comes hours later helps nobody. */
const KEPT_SECONDS = 3600;

/** Wakes closed apps at their times. The server knows an address and the times, and nothing of what is to be said. */
export class WakeUps {
  private timer: ReturnType<typeof setTimeout> | undefined;
  private isClosed = false;

  constructor(
    private readonly db: Kysely<Tables>,
    private readonly keys: PushKeys,
    /** Who answers for this server. */
    private readonly contact: string,
    private readonly ask: typeof fetch = fetch,
  ) {
    void this.wait();
  }

  /** Takes the place of all earlier times of this address. */
  async plan(endpoint: string, times: readonly number[]): Promise<void> {
    await this.db.transaction().execute(async (db) => {
      await db.deleteFrom("wake_up").where("endpoint", "=", endpoint).execute();
      const rows = [...new Set(times)].map((time) => ({ endpoint, time: time + LATE_MS }));
      if (rows.length > 0) await db.insertInto("wake_up").values(rows).execute();
    });
    await this.wait();
  }

  close(): void {
    this.isClosed = true;
    clearTimeout(this.timer);
  }

  private async wait(): Promise<void> {
    const next = await this.db
      .selectFrom("wake_up")
      .select(({ fn }) => fn.min("time").as("time"))
      .executeTakeFirst()
      .catch((error) => console.error("The wake-ups can't be read:", error));
    if (this.isClosed) return;
    clearTimeout(this.timer);
    const wait = Number(next?.time ?? Number.POSITIVE_INFINITY) - Date.now();
    this.timer = setTimeout(() => void this.wakeDue(), Math.min(Math.max(wait, 0), LONGEST_WAIT_MS));
    this.timer.unref();
  }

  /** Who deletes a row wakes its app: of several instances only one does. */
  private async wakeDue(): Promise<void> {
    try {
      const due = await this.db
        .deleteFrom("wake_up")
        .where("time", "<=", Date.now())
        .returning("endpoint")
        .execute();
      await Promise.all([...new Set(due.map(({ endpoint }) => endpoint))].map((each) => this.wake(each)));
    } catch (error) {
      console.error("Apps can't be woken:", error);
    }
    if (!this.isClosed) await this.wait();
  }

  private async wake(endpoint: string): Promise<void> {
    const { publicKey, privateKey } = this.keys;
    const { origin } = new URL(endpoint);
    const headers = {
      ...getVapidHeaders(origin, this.contact, publicKey, privateKey, "aes128gcm"),
      TTL: String(KEPT_SECONDS),
      Urgency: "high",
    };
    try {
      const signal = AbortSignal.timeout(10_000);
      const { status } = await this.ask(endpoint, { method: "POST", headers, signal, redirect: "error" });
      // The reader has removed the app, or no longer allows it.
      if (status === 404 || status === 410)
        await this.db.deleteFrom("wake_up").where("endpoint", "=", endpoint).execute();
      else if (status >= 400) console.error(`${origin} refuses to wake an app: ${status}`);
    } catch (error) {
      console.error(`${origin} can't be reached to wake an app:`, error);
    }
  }
}
