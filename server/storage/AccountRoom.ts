import { randomUUID } from "node:crypto";
import { type Kysely, sql, type Transaction } from "kysely";
import type { FileStore } from "../files/FileStore.ts";
import { folderOf } from "../files/readerFiles.ts";
import { Refusal } from "../Refusal.ts";
import type { Limits } from "../settings.ts";
import { lockReader } from "./lockReader.ts";
import type { Tables } from "./tables.ts";

/** The name of the entry that holds what was counted; all others came after it. */
const COUNTED = "counted";
const MOST_ENTRIES = 1000;
/** What a row takes besides its text. */
const ROW_BYTES = 300;
/** When pictures have filled the account, the reader's words still get through. */
const ROOM_FOR_WORDS = 1.1;
const DAY_MS = 24 * 60 * 60 * 1000;

class AccountFull extends Refusal {
  constructor() {
    super(507, "account-full");
  }
}

/**
 * How much room each reader takes. All instances share it, and whoever comes in tells it before he stores anything. What was
 * deleted or replaced counts until all is counted anew, which happens when there seems to be no room left.
 */
export class AccountRoom {
  constructor(
    private readonly db: Kysely<Tables>,
    private readonly files: FileStore,
    private readonly limits: Pick<Limits, "account">,
  ) {}

  /** Stores texts, each as a row. The reader's row is locked, so that others see what they take. */
  storeRows<T>(uid: string, store: (db: Transaction<Tables>, take: TakeRoom) => Promise<T>): Promise<T> {
    return this.orCount(uid, () =>
      this.db.transaction().execute(async (db) => {
        await lockReader(db, uid);
        return store(db, async (texts) => {
          const bytes = texts.reduce((sum, text) => sum + Buffer.byteLength(text) + ROW_BYTES, 0);
          await this.take(db, uid, bytes, this.limits.account * ROOM_FOR_WORDS, true);
        });
      }),
    );
  }

  /** One that doesn't arrive as a whole gives its room back. */
  async storeFile(uid: string, size: number, store: () => Promise<void>): Promise<void> {
    const id = await this.orCount(uid, () =>
      this.db.transaction().execute(async (db) => {
        await lockReader(db, uid);
        return this.take(db, uid, size, this.limits.account, false);
      }),
    );
    try {
      await store();
    } catch (error) {
      await this.db.deleteFrom("room").where("uid", "=", uid).where("id", "=", id).execute();
      throw error;
    }
    await this.db
      .updateTable("room")
      .set({ is_here: 1 })
      .where("uid", "=", uid)
      .where("id", "=", id)
      .execute();
  }

  private async take(
    db: Kysely<Tables>,
    uid: string,
    bytes: number,
    most: number,
    isHere: boolean,
  ): Promise<string> {
    const { taken, entries, counted } = await db
      .selectFrom("room")
      .select(({ fn }) => [
        fn.sum("bytes").as("taken"),
        fn.countAll().as("entries"),
        fn.max(sql<number>`case when id = ${COUNTED} then 1 else 0 end`).as("counted"),
      ])
      .where("uid", "=", uid)
      .executeTakeFirstOrThrow();
    if (!counted || Number(entries) > MOST_ENTRIES || Number(taken) + bytes > most) throw new AccountFull();
    const id = randomUUID();
    await db
      .insertInto("room")
      .values({ uid, id, bytes, time: Date.now(), is_here: isHere ? 1 : 0 })
      .execute();
    return id;
  }

  private async orCount<T>(uid: string, store: () => Promise<T>): Promise<T> {
    try {
      return await store();
    } catch (error) {
      if (!(error instanceof AccountFull)) throw error;
    }
    await this.count(uid);
    return store();
  }

  private async count(uid: string): Promise<void> {
    const all = this.db.selectFrom("room").where("uid", "=", uid);
    const here = await all.select(["id", "time"]).where("is_here", "=", 1).execute();
    const last = here.find(({ id }) => id === COUNTED)?.time ?? 0;
    let bytes = 0;
    for (const { size } of await this.files.listAll(folderOf(uid))) bytes += size;
    for (const table of ["change", "device", "fail_log", "cloud_user"] as const) {
      const size = sql<number | null>`sum(octet_length(doc) + ${sql.lit(ROW_BYTES)})`;
      const rows = this.db.selectFrom(table).select(size.as("bytes")).where("uid", "=", uid);
      bytes += Number((await rows.executeTakeFirst())?.bytes);
    }
    await this.db.transaction().execute(async (db) => {
      await lockReader(db, uid);
      const known = db.selectFrom("room").select("time").where("uid", "=", uid).where("id", "=", COUNTED);
      // Another one was quicker, and knows better what has come since.
      if (((await known.executeTakeFirst())?.time ?? 0) !== last) return;
      const now = Math.max(Date.now(), last + 1);
      await db
        .deleteFrom("room")
        .where("uid", "=", uid)
        .where(({ or, eb }) =>
          or([
            eb("id", "in", [COUNTED, ...here.map(({ id }) => id)]),
            // What an instance was about to store when it was ended.
            eb.and([eb("is_here", "=", 0), eb("time", "<", now - DAY_MS)]),
          ]),
        )
        .execute();
      await db.insertInto("room").values({ uid, id: COUNTED, bytes, time: now, is_here: 1 }).execute();
    });
  }
}

/** Fails when there is no room for them. */
export type TakeRoom = (texts: readonly string[]) => Promise<void>;
