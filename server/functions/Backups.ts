import { randomUUID } from "node:crypto";
import { Readable } from "node:stream";
import type { Kysely } from "kysely";
import { read, write } from "../accounts/userDocument.ts";
import type { ChangeLog } from "../changes/ChangeLog.ts";
import type { LiveNews } from "../changes/LiveNews.ts";
import type { FileStore } from "../files/FileStore.ts";
import { folderOf } from "../files/readerFiles.ts";
import type { Tables } from "../storage/tables.ts";

const KEPT = 5;
const PAGE = 500;
const AT_ONCE = 20;
/** Each request reads all of them. */
const MOST_EXPECTED = 20;
const DAY_MS = 24 * 60 * 60 * 1000;

export interface BackupReason {
  device: string;
  reason: string;
}

/** Copies of an account's data, made before a device replaces them, and archives that devices send beforehand. */
export class Backups {
  constructor(
    private readonly db: Kysely<Tables>,
    private readonly files: FileStore,
    private readonly changes: ChangeLog,
  ) {}

  /** The reader's files, changes and document as they are now. Of the older copies, one may be held though it would go. */
  async keepData(uid: string, reason: BackupReason, heldId?: string): Promise<void> {
    const id = randomUUID();
    const folder = `backups/${uid}/${id}`;
    try {
      await this.copyData(uid, folder);
    } catch (error) {
      // Nobody would ever find what is there of it.
      await this.files.deleteFolder(folder);
      throw error;
    }
    await this.register(uid, id, "data", reason);
    const kept = await this.list(uid);
    for (const older of kept.slice(KEPT)) if (older.id !== heldId) await this.delete(uid, older.id);
  }

  private async copyData(uid: string, folder: string): Promise<void> {
    const entries = (await this.files.listAll(folderOf(uid))).filter(
      ({ name }) => !name.startsWith("backup/"),
    );
    for (let start = 0; start < entries.length; start += AT_ONCE) {
      const copies = entries
        .slice(start, start + AT_ONCE)
        .map(({ name }) => this.copyIfThere(`${folderOf(uid)}/${name}`, `${folder}/files/${name}`));
      await Promise.all(copies);
    }
    const { content, size } = await this.recordsOf(uid);
    await this.files.put(`${folder}/records.json`, content, size);
  }

  /** Another device may delete a picture meanwhile. */
  private async copyIfThere(path: string, target: string): Promise<void> {
    try {
      await this.files.copy(path, target);
    } catch (error) {
      if ((await this.files.size(path)) !== null) throw error;
    }
  }

  /** A place for an archive that the device sends next. It may never come: only those that did make room for it. */
  async expectArchive(uid: string, reason: BackupReason): Promise<string> {
    const id = randomUUID();
    const sent = new Set((await this.files.list(`${folderOf(uid)}/backup`)).map(({ name }) => name));
    const known = await this.list(uid, "archive");
    const arrived = known.filter((archive) => sent.has(archive.id));
    const lost = known
      .filter((archive) => !sent.has(archive.id))
      .filter(({ made_at }, index) => index >= MOST_EXPECTED || Date.now() - made_at > DAY_MS);
    for (const older of [...arrived.slice(KEPT), ...lost]) await this.delete(uid, older.id);
    await this.register(uid, id, "archive", reason);
    return id;
  }

  async delete(uid: string, id: string): Promise<void> {
    const query = this.db.deleteFrom("backup").where("uid", "=", uid).where("id", "=", id).returning("kind");
    const deleted = await query.executeTakeFirst();
    if (deleted?.kind === "data") await this.files.deleteFolder(`backups/${uid}/${id}`);
    if (deleted?.kind === "archive") await this.files.delete(`${folderOf(uid)}/backup/${id}`);
  }

  /** The newest first. */
  async list(uid: string, kind: Tables["backup"]["kind"] = "data"): Promise<Tables["backup"][]> {
    const backups = this.db.selectFrom("backup").selectAll().where("uid", "=", uid).where("kind", "=", kind);
    return backups.orderBy("made_at", "desc").execute();
  }

  /** The copies that can be put back. One that was made before the account's first books holds nothing to put there. */
  async restorable(uid: string): Promise<Tables["backup"][]> {
    const copies: Tables["backup"][] = [];
    for (const copy of await this.list(uid)) {
      const records = await this.recordsIn(`backups/${uid}/${copy.id}`);
      if (records?.hasBooks) copies.push(copy);
    }
    return copies;
  }

  /**
   * Puts the data of that moment in the place of the present ones, of which a copy is kept. Every device fetches them by
   * itself.
   */
  async restore(uid: string, id: string, news: LiveNews): Promise<void> {
    const folder = `backups/${uid}/${id}`;
    const records = await this.recordsIn(folder);
    if (!records) throw new Error(`There is no backup ${id}`);
    const { user, changes, hasBooks } = records;
    // Every device would wait for them in vain.
    if (!hasBooks) throw new Error("There are no books in this copy");
    await this.keepData(uid, { device: "", reason: "before an earlier state was put back" }, id);
    // Else devices would take it for an older state, and join theirs with it: the clock of one may be ahead.
    const { dbVersion: newest = 0 } = JSON.parse((await read(this.db, uid)) ?? "{}");
    const version = Math.max(Date.now(), newest + 1);
    for (const { name } of await this.files.listAll(`${folder}/files`)) {
      const target = name === `db/${user.dbVersion}` ? `db/${version}` : name;
      await this.files.copy(`${folder}/files/${name}`, `${folderOf(uid)}/${target}`);
    }
    await this.changes.replace(uid, changes);
    await write(this.db, news, uid, undefined, (present) => {
      // Devices go by these: an account that lost the version they have gets it again from them.
      const { replaced_db_versions: replaced = [], dbVersion: held = 0 } = present ?? {};
      const versions = [...(replaced as number[]), held];
      return { ...user, dbVersion: version, replaced_db_versions: versions };
    });
  }

  /** What a copy holds besides its files, and whether the database that its document names is among these. */
  private async recordsIn(folder: string) {
    const records = await this.files.get(`${folder}/records.json`);
    if (!records) return null;
    const { user, changes } = JSON.parse(await new Response(records.content).text());
    const hasBooks = (await this.files.size(`${folder}/files/db/${user?.dbVersion}`)) !== null;
    return { user, changes, hasBooks };
  }

  private async register(
    uid: string,
    id: string,
    kind: "data" | "archive",
    reason: BackupReason,
  ): Promise<void> {
    await this.db
      .insertInto("backup")
      .values({ uid, id, kind, made_at: Date.now(), ...reason })
      .execute();
  }

  /** The document and all changes as one JSON, read while it is written: there may be more than fits into memory. */
  private async recordsOf(uid: string): Promise<{ content: ReadableStream<Uint8Array>; size: number }> {
    const user = this.db.selectFrom("cloud_user").select("doc").where("uid", "=", uid);
    const { doc } = await user.executeTakeFirstOrThrow();
    const { count, bytes, last } = await this.changes.measure(uid);
    const [start, between, end] = [`{"user":${doc},"changes":[`, ",\n", "]}"];
    const write = async function* (this: Backups) {
      yield Buffer.from(start);
      let isFirst = true;
      for (let after = 0; after < last; ) {
        const page = await this.changes.read(uid, { after, before: last + 1, limit: PAGE });
        for (const change of page.docs) {
          if (!isFirst) yield Buffer.from(between);
          isFirst = false;
          yield change;
        }
        after = page.docs.length > 0 ? page.last : last;
      }
      yield Buffer.from(end);
    };
    const size = Buffer.byteLength(start + end) + bytes + Math.max(count - 1, 0) * between.length;
    return { content: Readable.toWeb(Readable.from(write.call(this))) as ReadableStream, size };
  }
}
