import type { Kysely } from "kysely";
import { logFailure } from "../storage/openDatabase.ts";
import type { Tables } from "../storage/tables.ts";

const POLL_MS = 1_000;
const MOST_AT_ONCE = 1_000;

/** What a reader's devices are told of, by the time of the latest. */
const marks = { changes: "last_time", user: "doc_time" } as const;
export type News = keyof typeof marks;

interface Listener {
  device: string | undefined;
  /** Up to when it knows of everything. */
  known: Record<News, number>;
  tell: (news: News) => void;
}

/**
 * Rings at the devices that are open. What this instance takes is told at once; what others took is found by one
 * question a second for all listeners together.
 */
export class LiveNews {
  private readonly listeners = new Map<string, Set<Listener>>();
  private timer: NodeJS.Timeout | undefined;
  private isAsking = false;

  constructor(private readonly db: Kysely<Tables>) {}

  /** Gives the way to stop listening. */
  async listen(uid: string, device: string | undefined, tell: (news: News) => void): Promise<() => void> {
    const [row] = await this.readMarks([uid]);
    const known = { changes: row?.last_time ?? 0, user: row?.doc_time ?? 0 };
    const listener = { device, known, tell };
    const others = this.listeners.get(uid) ?? new Set();
    this.listeners.set(uid, others.add(listener));
    this.timer ??= setInterval(() => void this.poll(), POLL_MS).unref();
    return () => {
      others.delete(listener);
      if (others.size === 0 && this.listeners.get(uid) === others) this.listeners.delete(uid);
      if (this.listeners.size === 0) this.close();
    };
  }

  /** The device that wrote needs no word, unless it has missed something before. */
  ring(uid: string, news: News, { before, now }: { before: number; now: number }, device?: string): void {
    for (const listener of this.listeners.get(uid) ?? []) {
      const isOwn = device !== undefined && listener.device === device && listener.known[news] >= before;
      if (isOwn) listener.known[news] = Math.max(listener.known[news], now);
      else tellOnce(listener, news, now);
    }
  }

  close(): void {
    clearInterval(this.timer);
    this.timer = undefined;
  }

  private async poll(): Promise<void> {
    // A busy database takes longer than the pause, and gets no second question on top.
    if (this.isAsking) return;
    this.isAsking = true;
    try {
      const uids = [...this.listeners.keys()];
      for (let start = 0; start < uids.length; start += MOST_AT_ONCE) {
        for (const row of await this.readMarks(uids.slice(start, start + MOST_AT_ONCE))) {
          for (const listener of this.listeners.get(row.uid) ?? []) {
            for (const news of ["changes", "user"] as const) tellOnce(listener, news, row[marks[news]]);
          }
        }
      }
    } catch (error) {
      logFailure("The news could not be read:", error);
    } finally {
      this.isAsking = false;
    }
  }

  private readMarks(uids: string[]) {
    const columns = ["uid", "last_time", "doc_time"] as const;
    return this.db.selectFrom("cloud_user").select(columns).where("uid", "in", uids).execute();
  }
}

function tellOnce(listener: Listener, news: News, time: number): void {
  if (time <= listener.known[news]) return;
  listener.known[news] = time;
  listener.tell(news);
}
