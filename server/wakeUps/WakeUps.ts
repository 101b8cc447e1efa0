import type { Kysely } from "kysely";
import { getVapidHeaders } from "web-push";
import { Turns } from "../guards/Turns.ts";
import { logFailure } from "../storage/openDatabase.ts";
import type { Tables } from "../storage/tables.ts";

export interface PushKeys {
  publicKey: string;
  privateKey: string;
}

/** When an app is to be woken, and until when that helps. */
export type WakeUp = [time: number, until: number];

/** A push that comes early would find nothing due. */
const LATE_MS = 2000;
const MINUTE = 60_000;
/** So soon an instance takes over what another one left. */
const LONGEST_WAIT_MS = MINUTE;
const MOST_AT_ONCE = 32;
const MOST_IN_A_ROUND = 1000;
const MOST_APPS = 100_000;

/** Wakes closed apps at their times. The server knows an address and the times, and nothing of what is to be said. */
export class WakeUps {
  private timer: ReturnType<typeof setTimeout> | undefined;
  private readonly turns = new Turns(MOST_AT_ONCE);
  private readonly end = new AbortController();

  constructor(
    private readonly db: Kysely<Tables>,
    private readonly keys: PushKeys,
    /** Who answers for this server. */
    private readonly contact: string,
    private readonly ask: typeof fetch = fetch,
    private readonly mostApps = MOST_APPS,
  ) {
    void this.wait();
  }

  /** Takes the place of all earlier times of this address. */
  async plan(endpoint: string, wakeUps: readonly WakeUp[]): Promise<void> {
    const plan = wakeUps
      .map(([time, until]): WakeUp => [time + LATE_MS, until + LATE_MS])
      .sort(([a], [b]) => a - b);
    await this.db.transaction().execute(async (db) => {
      await db.deleteFrom("wake_up").where("endpoint", "=", endpoint).execute();
      if (!plan[0]) return;
      const { apps } = await db
        .selectFrom("wake_up")
        .select(({ fn }) => fn.countAll().as("apps"))
        .executeTakeFirstOrThrow();
      // Made-up addresses could fill the table. What is furthest away makes room: its app has time to ask again.
      const last = db.selectFrom("wake_up").select("endpoint").orderBy("time", "desc").limit(1);
      if (Number(apps) >= this.mostApps)
        await db.deleteFrom("wake_up").where("endpoint", "=", last).execute();
      await db
        .insertInto("wake_up")
        .values({ endpoint, time: plan[0][0], plan: JSON.stringify(plan) })
        .execute();
    });
    await this.wait();
  }

  close(): void {
    this.end.abort();
    clearTimeout(this.timer);
  }

  private async wait(leastMs = 0): Promise<void> {
    const next = await this.db
      .selectFrom("wake_up")
      .select(({ fn }) => fn.min("time").as("time"))
      .executeTakeFirst()
      .catch((error) => logFailure("The wake-ups can't be read:", error));
    if (this.end.signal.aborted) return;
    clearTimeout(this.timer);
    const wait = Number(next?.time ?? Number.POSITIVE_INFINITY) - Date.now();
    this.timer = setTimeout(() => void this.wakeDue(), Math.min(Math.max(wait, leastMs), LONGEST_WAIT_MS));
    this.timer.unref();
  }

  private async wakeDue(): Promise<void> {
    let rest = 0;
    try {
      const due = await this.db
        .selectFrom("wake_up")
        .selectAll()
        .where("time", "<=", Date.now())
        .orderBy("time")
        .limit(MOST_IN_A_ROUND)
        .execute();
      await Promise.all(due.map((row) => this.turns.take(this.end.signal, () => this.wake(row))));
    } catch (error) {
      if (!this.end.signal.aborted) logFailure("Apps can't be woken:", error);
      // A full disk lets no row move on, so all of them are still due.
      rest = MINUTE;
    }
    if (!this.end.signal.aborted) await this.wait(rest);
  }

  /** Who moves a row on wakes its app: of several instances only one does. An app that can't be woken now is there again later. */
  private async wake({ endpoint, time, plan }: Tables["wake_up"]): Promise<void> {
    const now = Date.now();
    const wakeUps: WakeUp[] = plan ? JSON.parse(plan) : [[time, time + 60 * MINUTE]];
    const due = wakeUps.filter(([start]) => start <= now);
    const later = wakeUps.filter(([start]) => start > now);
    const until = Math.max(...due.map(([, end]) => end));
    // Longer each time, and not all of one second together.
    const pause = Math.max(MINUTE, now - due[0]![0]) * (1 + Math.random());
    const again = Math.round(Math.min(now + pause, later[0]?.[0] ?? Number.POSITIVE_INFINITY));
    const move = this.db.updateTable("wake_up").where("endpoint", "=", endpoint);
    const { numUpdatedRows } = await move
      .set({ time: again })
      .where("time", "=", time)
      .executeTakeFirstOrThrow();
    if (numUpdatedRows === 0n) return;

    const outcome = until < now ? "woken" : await this.push(endpoint, until - now);
    if (outcome === "refused") return;
    const forget = this.db.deleteFrom("wake_up").where("endpoint", "=", endpoint);
    if (outcome === "gone") await forget.execute();
    // The app may have named other times meanwhile.
    else if (!later[0]) await forget.where("time", "=", again).execute();
    else
      await move
        .set({ time: later[0][0], plan: JSON.stringify(later) })
        .where("time", "=", again)
        .execute();
  }

  private async push(endpoint: string, keptMs: number): Promise<"woken" | "refused" | "gone"> {
    const { publicKey, privateKey } = this.keys;
    const { origin } = new URL(endpoint);
    const headers = {
      ...getVapidHeaders(origin, this.contact, publicKey, privateKey, "aes128gcm"),
      TTL: String(Math.ceil(keptMs / 1000)),
      Urgency: "high",
    };
    try {
      const signal = AbortSignal.timeout(10_000);
      const { status } = await this.ask(endpoint, { method: "POST", headers, signal, redirect: "error" });
      // The reader has removed the app, or no longer allows it.
      if (status === 404 || status === 410) return "gone";
      if (status < 400) return "woken";
      console.error(`${origin} refuses to wake an app: ${status}`);
      // What it finds wrong now will be wrong later.
      return status === 429 || status >= 500 ? "refused" : "woken";
    } catch (error) {
      console.error(`${origin} can't be reached to wake an app:`, error);
      return "refused";
    }
  }
}
