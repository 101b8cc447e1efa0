import { randomUUID } from "node:crypto";
import { type Kysely, sql, type Transaction } from "kysely";
import type { FileStore } from "../files/FileStore.ts";
import { folderOf, kindOfFile } from "../files/readerFiles.ts";
import { TurnsOfEach } from "../guards/Turns.ts";
import { Refusal } from "../Refusal.ts";
import type { Limits } from "../settings.ts";
import type { Tables } from "./tables.ts";

/** The name of the entry for all that is here; each of the others is a file on its way in. */
const HERE = "here";
/** What a row takes besides its text. */
const ROW_BYTES = 300;
/** What a file takes besides its content: an empty one has its place on the disk, too. */
const FILE_BYTES = 4096;
/** When pictures have filled the account, the reader's words still get through. */
const ROOM_FOR_WORDS = 1.1;
/** So does the database that takes their place: without it, nothing of them could go. */
const ROOM_FOR_DATABASES = 1.5;
/** Pictures never keep this part of the account from words and databases, also when the limit was lowered beneath them. */
const PART_OF_WORDS = 0.5;
const DAY_MS = 24 * 60 * 60 * 1000;

/** Takes room for texts that are about to be stored, or fails. */
export type TakeRoom = (texts: readonly string[]) => Promise<void>;

class AccountFull extends Refusal {
  /** How many bytes too few there are. */
  constructor(readonly lacking: number) {
    super(507, "account-full");
  }
}

/**
 * How much room each reader takes, known to all instances before anything is stored. What was deleted or replaced still
 * counts until there seems to be no room left: then all is counted anew.
 */
export class AccountRoom {
  /** Of one reader's works, one is in the database. The others would take up its connections just to wait there. */
  private readonly turns = new TurnsOfEach(1);
  /** Counting reads all that a reader has. Who is refused and asks on leaves five sixths of the server's time to others. */
  private readonly counts = new TurnsOfEach(1, 5);
  /** When the last count of each reader's data began. */
  private readonly countedAt = new Map<string, number>();

  constructor(
    private readonly db: Kysely<Tables>,
    private readonly files: FileStore,
    private readonly limits: Pick<Limits, "account">,
  ) {}

  /** Keeps all others of this reader waiting until everything is written. */
  storeRows<T>(uid: string, store: (db: Transaction<Tables>, take: TakeRoom) => Promise<T>): Promise<T> {
    return this.whileLocked(uid, (db) =>
      store(db, async (texts) => {
        const bytes = texts.reduce((sum, text) => sum + Buffer.byteLength(text) + ROW_BYTES, 0);
        await this.check(db, uid, bytes, this.limits.account * ROOM_FOR_WORDS);
        await this.add(db, uid, bytes);
      }),
    );
  }

  /** One that doesn't arrive as a whole gives its room back. */
  async storeFile(
    uid: string,
    { path, size }: { path: string; size: number },
    signal: AbortSignal,
    store: () => Promise<void>,
  ): Promise<void> {
    const id = randomUUID();
    const bytes = size + FILE_BYTES;
    const most = this.limits.account * (path.startsWith("db/") ? ROOM_FOR_DATABASES : 1);
    const takeRoom = async (db: Transaction<Tables>) => {
      await this.check(db, uid, bytes, most);
      await db.insertInto("room").values({ uid, id, bytes, time: Date.now() }).execute();
    };
    await this.whileLocked(uid, takeRoom, signal);
    let isHere = false;
    try {
      await store();
      isHere = true;
    } finally {
      await this.whileLocked(uid, async (db) => {
        await db.deleteFrom("room").where("uid", "=", uid).where("id", "=", id).execute();
        if (isHere) await this.add(db, uid, bytes);
      });
    }
  }

  private async check(db: Transaction<Tables>, uid: string, bytes: number, most: number): Promise<void> {
    const rows = await db.selectFrom("room").select(["id", "bytes"]).where("uid", "=", uid).execute();
    const taken = rows.reduce((sum, row) => sum + row.bytes, 0);
    if (!rows.some(({ id }) => id === HERE) || taken + bytes > most)
      throw new AccountFull(taken + bytes - most);
  }

  private async add(db: Transaction<Tables>, uid: string, bytes: number): Promise<void> {
    await db
      .updateTable("room")
      .set(({ eb }) => ({ bytes: eb("bytes", "+", bytes) }))
      .where("uid", "=", uid)
      .where("id", "=", HERE)
      .execute();
  }

  /** Where there seems to be no room, all is counted, and tried once more. Who leaves meanwhile gives up his place. */
  private async whileLocked<T>(
    uid: string,
    work: (db: Transaction<Tables>) => Promise<T>,
    signal = new AbortController().signal,
  ): Promise<T> {
    const transaction = () =>
      this.db.transaction().execute(async (db) => {
        await lockReader(db, uid);
        return work(db);
      });
    const run = () => this.turns.take(uid, signal, transaction);
    const askedAt = performance.now();
    try {
      return await run();
    } catch (error) {
      if (!(error instanceof AccountFull)) throw error;
    }
    return this.counts.take(uid, signal, async () => {
      // One count is enough for all who had asked before it.
      if (askedAt > (this.countedAt.get(uid) ?? 0)) {
        const start = performance.now();
        await this.count(uid);
        this.countedAt.set(uid, start);
      }
      try {
        return await run();
      } catch (error) {
        if (!(error instanceof AccountFull && (await this.dropArchives(uid, error.lacking)))) throw error;
      }
      await this.count(uid);
      return run();
    });
  }

  /**
   * What devices sent for safety gives way to what the reader has now, the oldest first: he couldn't delete it himself. It stays
   * where even that would not be enough. Answers whether there is room now.
   */
  private async dropArchives(uid: string, lacking: number): Promise<boolean> {
    const folder = `${folderOf(uid)}/backup`;
    const sizes = new Map((await this.files.list(folder)).map(({ name, size }) => [name, size + FILE_BYTES]));
    const known = this.db.selectFrom("backup").select("id").where("uid", "=", uid).orderBy("made_at");
    const dropped: string[] = [];
    let freed = 0;
    for (const { id } of await known.execute()) {
      if (freed >= lacking) break;
      if (sizes.has(id)) dropped.push(id);
      freed += sizes.get(id) ?? 0;
    }
    if (dropped.length === 0 || freed < lacking) return false;
    for (const id of dropped) await this.files.delete(`${folder}/${id}`);
    return true;
  }

  private async count(uid: string): Promise<void> {
    const readHere = (db: Kysely<Tables>) =>
      db.selectFrom("room").selectAll().where("uid", "=", uid).where("id", "=", HERE).executeTakeFirst();
    const before = await readHere(this.db);
    const bytes = await this.measure(uid);
    await this.db.transaction().execute(async (db) => {
      await lockReader(db, uid);
      const now = await readHere(db);
      // Another one was quicker, and what has come since is added to what it found.
      if (now?.time !== before?.time) return;
      const time = Math.max(Date.now(), (now?.time ?? 0) + 1);
      // What has come meanwhile may be among what was found, or not.
      const here = { uid, id: HERE, bytes: bytes + (now?.bytes ?? 0) - (before?.bytes ?? 0), time };
      await db
        .deleteFrom("room")
        .where("uid", "=", uid)
        // The second are files that an instance was about to store when it was ended.
        .where(({ or, eb }) => or([eb("id", "=", HERE), eb("time", "<", time - DAY_MS)]))
        .execute();
      await db.insertInto("room").values(here).execute();
    });
  }

  private async measure(uid: string): Promise<number> {
    let [words, pictures, archives] = [0, 0, 0];
    for (const { name, size } of await this.files.listAll(folderOf(uid))) {
      const bytes = size + FILE_BYTES;
      if (kindOfFile(name) === "picture") pictures += bytes;
      else if (name.startsWith("backup/")) archives += bytes;
      else words += bytes;
    }
    for (const table of ["change", "device", "fail_log", "cloud_user"] as const) {
      const size = sql<number | null>`sum(octet_length(doc) + ${sql.lit(ROW_BYTES)})`;
      const rows = this.db.selectFrom(table).select(size.as("bytes")).where("uid", "=", uid);
      words += Number((await rows.executeTakeFirst())?.bytes);
    }
    const { account } = this.limits;
    return archives + words + Math.min(pictures, account - Math.min(words, account * PART_OF_WORDS));
  }
}

/** Writes nothing new, but keeps all others of this reader waiting until the transaction is done. */
async function lockReader(db: Transaction<Tables>, uid: string): Promise<void> {
  const reader = db.updateTable("cloud_user").where("uid", "=", uid);
  await reader.set(({ ref }) => ({ doc_time: ref("doc_time") })).execute();
}
