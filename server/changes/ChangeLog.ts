import { type Kysely, sql } from "kysely";
import type { AccountRoom } from "../storage/AccountRoom.ts";
import type { CloudDatabase } from "../storage/openDatabase.ts";
import type { Tables } from "../storage/tables.ts";

export interface Change {
  did: string;
  created_at: number;
  [key: string]: unknown;
}

/** One that a device has sent, as JSON without a time. */
export interface SentChange {
  id: string;
  text: string;
}

export interface Range {
  /** Times of upload, both left out themselves. */
  after: number;
  before?: number;
  limit: number;
}

export interface Page {
  /** Each as JSON. They stay bytes: the way through texts would halt the server for ten times as long. */
  docs: Buffer[];
  /** The time of the last one, for the next page. */
  last: number;
}

const MOST_ROWS = 500;
const MOST_DELETIONS = 5000;
/** Each page is held in memory, for everybody who asks. */
const PAGE_BYTES = 2 * 1024 * 1024;

/** The changes of all readers, each reader's in one order that never changes. */
export class ChangeLog {
  constructor(
    private readonly db: Kysely<Tables>,
    private readonly type: CloudDatabase["type"],
    private readonly room: AccountRoom,
  ) {}

  /**
   * Gives every change its time: above that of all that were taken before, whatever the clocks of the instances say. One
   * that is known already keeps its first time and content.
   */
  async take(
    uid: string,
    changes: readonly SentChange[],
  ): Promise<{ times: Map<string, number>; before: number; now: number }> {
    return this.room.storeRows(uid, async (transaction, takeRoom) => {
      const now = Date.now();
      const count = changes.length;
      const { last_time } = await transaction
        .updateTable("cloud_user")
        .set({
          last_time: sql`case when last_time >= cast(${now} as bigint)
            then last_time + cast(${count} as bigint) else cast(${now + count - 1} as bigint) end`,
        })
        .where("uid", "=", uid)
        .returning("last_time")
        .executeTakeFirstOrThrow();
      const ids = changes.map(({ id }) => id);
      const known = await transaction
        .selectFrom("change")
        .select(["id", "uploaded_at"])
        .where("uid", "=", uid)
        .where("id", "in", ids)
        .execute();
      const times = new Map(known.map((row) => [row.id, row.uploaded_at]));
      const first = last_time - count + 1;
      const rows: Tables["change"][] = [];
      for (const [index, { id, text }] of changes.entries()) {
        if (times.has(id)) continue;
        const uploaded_at = first + index;
        times.set(id, uploaded_at);
        rows.push({ uid, id, uploaded_at, doc: `${text.slice(0, -1)},"uploaded_at":${uploaded_at}}` });
      }
      const previous = await transaction
        .selectFrom("change")
        .select(({ fn }) => fn.max("uploaded_at").as("time"))
        .where("uid", "=", uid)
        .executeTakeFirst();
      if (rows.length > 0) {
        await takeRoom(rows.map(({ doc }) => doc));
        await transaction.insertInto("change").values(rows).execute();
      }
      return { times, before: previous?.time ?? 0, now: last_time };
    });
  }

  /** Some of them, in their order. Only when there are none, there are no more. */
  async read(uid: string, { after, before, limit }: Range): Promise<Page> {
    let rows = this.db.selectFrom("change").where("uid", "=", uid).where("uploaded_at", ">", after);
    if (before !== undefined) rows = rows.where("uploaded_at", "<", before);
    rows = rows.orderBy("uploaded_at");
    const size = sql<number>`octet_length(doc)`.as("size");
    const waiting = await rows.select(["uploaded_at", size]).limit(limit).execute();
    let count = 0;
    for (let bytes = 0; count < waiting.length; count++) {
      bytes += waiting[count]!.size;
      if (count > 0 && bytes > PAGE_BYTES) break;
    }
    const doc = sql<Buffer | string>`${sql.raw(this.type === "sqlite" ? "cast(doc as blob)" : "doc")}`;
    const found = await rows.select(doc.as("doc")).limit(count).execute();
    return { docs: found.map(({ doc }) => Buffer.from(doc)), last: waiting[count - 1]?.uploaded_at ?? after };
  }

  async count(uid: string): Promise<number> {
    const query = this.db.selectFrom("change").select(({ fn }) => fn.countAll().as("count"));
    return Number((await query.where("uid", "=", uid).executeTakeFirstOrThrow()).count);
  }

  /** When the latest change was taken; 0 without any. */
  async lastTime(uid: string): Promise<number> {
    const query = this.db.selectFrom("change").select(({ fn }) => fn.max("uploaded_at").as("time"));
    return Number((await query.where("uid", "=", uid).executeTakeFirst())?.time ?? 0);
  }

  /** How many there are, how long they are together, and the time of the last one. */
  async measure(uid: string): Promise<{ count: number; bytes: number; last: number }> {
    const { count, bytes, last } = await this.db
      .selectFrom("change")
      .select(({ fn }) => [
        fn.countAll().as("count"),
        sql<number | null>`sum(octet_length(doc))`.as("bytes"),
        fn.max("uploaded_at").as("last"),
      ])
      .where("uid", "=", uid)
      .executeTakeFirstOrThrow();
    return { count: Number(count), bytes: Number(bytes), last: Number(last) };
  }

  /** Puts changes that were taken before in the place of all others, under the times that they had. */
  async replace(uid: string, changes: readonly Change[]): Promise<void> {
    await this.db.transaction().execute(async (transaction) => {
      await transaction.deleteFrom("change").where("uid", "=", uid).execute();
      for (let start = 0; start < changes.length; start += MOST_ROWS) {
        const rows = changes.slice(start, start + MOST_ROWS).map((change) => ({
          uid,
          id: idOf(change),
          uploaded_at: change.uploaded_at as number,
          doc: JSON.stringify(change),
        }));
        await transaction.insertInto("change").values(rows).execute();
      }
    });
  }

  /**
   * Up to and including a time; without one, all. The oldest go first, some at a time: to delete much at once, the database
   * needs room that a full disk hasn't got.
   */
  async delete(uid: string, until = Number.MAX_SAFE_INTEGER): Promise<void> {
    const later = this.db.selectFrom("change").select("uploaded_at").where("uid", "=", uid);
    for (let last = 0; last < until; ) {
      const row = await later.orderBy("uploaded_at").offset(MOST_DELETIONS).limit(1).executeTakeFirst();
      last = Math.min(row?.uploaded_at ?? until, until);
      await this.db.deleteFrom("change").where("uid", "=", uid).where("uploaded_at", "<=", last).execute();
    }
  }
}

export const idOf = ({ created_at, did }: Change) => `${created_at}-${did}`;
