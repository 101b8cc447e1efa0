import { KeyedRecord } from "@/model/KeyedRecord";
import { AppliedDeltaKey } from "@/model/sync/AppliedDeltaKey";
import { DeltaModel } from "@/model/sync/DeltaModel";
import type { SqlStatement } from "@/platform/database";
import { logDebug } from "@/platform/log";
import type { LocalDbClient } from "../LocalDbClient";
import { combineFiltersAnd, equals, greater, inList, less, type RecordFilter } from "../RecordFilter";
import { StringKeyRepo } from "../StringKeyRepo";
import type { DeviceIdStore } from "./DeviceIdStore";
import {
  appliedDeltaKeys,
  downloadedDeltas,
  outgoingDeltas,
  pendingDownloadedDeltas,
  uploadingDeltas,
} from "./deltaTables";
import type { SyncEventBus } from "./SyncEventBus";

const KEPT_MS = 30 * 24 * 60 * 60 * 1000;
const BATCH = 500;

/**
 * The changes on their way to the reader's other devices, and those that came from them.
 *
 * A change of this device is first written into the main database, together with its record: no transaction spans two
 * databases. Whoever asks for the waiting changes moves it on.
 */
export class DeltaRepo {
  private readonly uploading: StringKeyRepo<DeltaModel>;
  private readonly downloaded: StringKeyRepo<DeltaModel>;
  private readonly pending: StringKeyRepo<DeltaModel>;
  private readonly applied: StringKeyRepo<AppliedDeltaKey>;
  /** The time of the last change that was made here. */
  private lastTime = 0;
  private collecting: Promise<void> = Promise.resolve();

  constructor(
    private readonly main: LocalDbClient,
    client: LocalDbClient,
    private readonly deviceId: DeviceIdStore,
    private readonly events: SyncEventBus,
  ) {
    const { fromJson } = DeltaModel;
    const toJson = (delta: DeltaModel) => delta.toLocalJson();
    this.uploading = new StringKeyRepo(client, { table: uploadingDeltas, fromJson, toJson });
    this.downloaded = new StringKeyRepo(client, { table: downloadedDeltas, fromJson });
    this.pending = new StringKeyRepo(client, { table: pendingDownloadedDeltas, fromJson });
    this.applied = new StringKeyRepo(client, { table: appliedDeltaKeys, fromJson: AppliedDeltaKey.fromJson });
  }

  /** Keeps a change that belongs to no stored record. */
  async saveDelta(delta: DeltaModel): Promise<void> {
    const db = await this.main.database();
    await db.write([await this.outgoing(delta)]);
    this.announce();
  }

  /**
   * Gives a change its device and a time above that of every change before: together they are its name everywhere.
   * The statement keeps it, along with what else is written.
   */
  async outgoing(delta: DeltaModel): Promise<SqlStatement> {
    delta.did = await this.deviceId.get();
    const storedTime = this.lastTime || (await this.readLastTime());
    this.lastTime = Math.max(delta.createdAt, this.lastTime + 1, storedTime + 1);
    delta.createdAt = this.lastTime;
    return {
      sql: outgoingDeltas.putSql,
      params: outgoingDeltas.putParams(delta.createdAt, delta.toLocalJson()),
    };
  }

  /** Tells the sync engine of kept changes. */
  announce(): void {
    this.events.send({ type: "recordsChanged" });
  }

  /** The changes that wait for upload, oldest first. */
  async uploadingDeltas(): Promise<DeltaModel[]> {
    await this.collect();
    return valuesOf(await this.uploading.find({ sort: { field: "created_at", ascending: true } }));
  }

  /** Those that no other device can know yet, made after a time. */
  async unsentDeltas(after = 0, limit?: number): Promise<DeltaModel[]> {
    await this.collect();
    const filter = combineFiltersAnd([equals("dataUploaded", false), greater("created_at", after)]);
    const sort = { field: "created_at", ascending: true };
    return valuesOf(await this.uploading.find({ filter, sort, limit }));
  }

  /** Those that are held back after many refusals. */
  async quarantinedDeltas(): Promise<DeltaModel[]> {
    return valuesOf(await this.uploading.find({ filter: equals("quarantined", true) }));
  }

  /** Those that were sent without all of their pictures. */
  async deltasWithOpenImages(): Promise<DeltaModel[]> {
    const sort = { field: "created_at", ascending: true };
    return valuesOf(await this.uploading.find({ filter: equals("dataUploaded", true), sort }));
  }

  async countUploading(filter?: RecordFilter): Promise<number> {
    await this.collect();
    return this.uploading.count(filter);
  }

  /** The time of the last change that was made here. */
  async lastCreatedAt(): Promise<number> {
    return this.lastTime || this.readLastTime();
  }

  updateUploading(delta: DeltaModel): Promise<void> {
    return this.uploading.update(keyed(delta));
  }

  /** An empty id removes all of them. */
  async removeUploading(docId: string): Promise<void> {
    if (docId === "") await this.dropOutgoing();
    else await this.collect();
    await removeFrom(this.uploading, docId);
  }

  async removeUploadingAll(docIds: readonly string[]): Promise<void> {
    if (docIds.length > 0) await this.uploading.deleteWhere(inList("_key", docIds));
  }

  async getUploading(docIds: readonly string[]): Promise<DeltaModel[]> {
    await this.collect();
    return valuesOf(await this.uploading.find({ filter: inList("_key", docIds) }));
  }

  /** The account has what they tell. Those whose pictures are still to be sent wait for that alone. */
  async markSent(deltas: readonly DeltaModel[]): Promise<void> {
    const open = deltas.filter((delta) => delta.imageOperations.some(({ isDone }) => !isDone));
    for (const delta of open) {
      if (!delta.dataUploaded)
        await this.updateUploading(Object.assign(delta, { ...untried, dataUploaded: true }));
    }
    const finished = deltas.filter((delta) => !open.includes(delta));
    await this.removeUploadingAll(finished.map(({ docId }) => docId));
  }

  /** In the order in which the cloud took them; the first ones, or all. */
  async downloadedDeltas(limit?: number): Promise<DeltaModel[]> {
    return valuesOf(await this.downloaded.find({ sort: { field: "uploaded_at", ascending: true }, limit }));
  }

  putDownloadedAll(deltas: readonly DeltaModel[]): Promise<void> {
    return this.downloaded.putAll(deltas.map(keyed));
  }

  async removeDownloadedAll(deltas: readonly DeltaModel[]): Promise<void> {
    const docIds = deltas.map(({ docId }) => docId);
    if (docIds.length > 0) await this.downloaded.deleteWhere(inList("_key", docIds));
  }

  putDownloaded(delta: DeltaModel): Promise<void> {
    return this.downloaded.update(keyed(delta));
  }

  /** Downloaded changes that can't be applied yet, in the order in which the cloud took them. */
  async pendingDownloadedDeltas(): Promise<DeltaModel[]> {
    return valuesOf(await this.pending.find({ sort: { field: "uploaded_at", ascending: true } }));
  }

  async getPending(docId: string): Promise<DeltaModel | null> {
    return (await this.pending.get(docId))?.value ?? null;
  }

  putPending(delta: DeltaModel): Promise<void> {
    return this.pending.update(keyed(delta));
  }

  /** One that is there already stays as it is. */
  async addPendingDownloadedDeltas(deltas: readonly DeltaModel[]): Promise<void> {
    for (const delta of deltas) {
      if (await this.pending.get(delta.docId)) continue;
      const data = () => JSON.stringify(delta.data, null, 4);
      logDebug(
        () =>
          `addPendingDownloadedDeltas():\n  - key: ${delta.docId}\n  - type: ${delta.type}\n  - method: ${delta.method}\n  - data:\n${data()}`,
      );
      await this.putPending(delta);
    }
  }

  /** An empty id removes all of them. */
  removePending(docId: string): Promise<void> {
    return removeFrom(this.pending, docId);
  }

  /** What other devices did to a record does not matter any more once it is deleted. */
  async removePendingOf(type: string, ...modelKeys: string[]): Promise<void> {
    await this.pending.deleteWhere(combineFiltersAnd([equals("type", type), inList("model_key", modelKeys)]));
  }

  async isApplied({ docId }: DeltaModel): Promise<boolean> {
    return (await this.applied.get(docId)) !== null;
  }

  /** The ids of those that were applied before. */
  async appliedOf(deltas: readonly DeltaModel[]): Promise<Set<string>> {
    const filter = inList(
      "_key",
      deltas.map(({ docId }) => docId),
    );
    return new Set((await this.applied.find({ filter })).map(({ key }) => key));
  }

  /** Remembers changes for 30 days; by then they are never delivered again. */
  async markApplied(...deltas: DeltaModel[]): Promise<void> {
    const now = Date.now();
    await this.applied.putAll(
      deltas.map(({ docId }) => new KeyedRecord(docId, new AppliedDeltaKey(docId, now))),
    );
    await this.applied.deleteWhere(less("created_at", now - KEPT_MS));
  }

  /** The pictures that are still to be sent or fetched, or whose change waits. */
  async imagePaths(): Promise<string[]> {
    const stores = [this.uploadingDeltas(), this.downloadedDeltas(), this.pendingDownloadedDeltas()];
    const deltas = (await Promise.all(stores)).flat();
    return deltas.flatMap(({ imageOperations }) => imageOperations.map(({ filePath }) => filePath));
  }

  /**
   * Forgets everything, sent or not; but for changes that were collected and couldn't be sent, or for the pictures that are still
   * to follow, where these are to stay.
   */
  async clear({ keepsCollected = false, keepsPictures = false } = {}): Promise<void> {
    await this.dropOutgoing();
    if (keepsPictures) await this.keepPicturesAlone();
    else if (!keepsCollected) await this.uploading.clear();
    for (const store of [this.downloaded, this.pending, this.applied]) await store.clear();
  }

  /** A deletion that was left over could take away what is shown again by now. */
  private async keepPicturesAlone(): Promise<void> {
    await this.uploading.deleteWhere(equals("dataUploaded", false));
    const others = (await this.deltasWithOpenImages()).filter(({ imageOperations }) =>
      imageOperations.some(({ method }) => method !== "add"),
    );
    await this.removeUploadingAll(others.map(({ docId }) => docId));
  }

  /** Moves new changes on to those that wait for upload. Cut short, it simply starts again. */
  collect(): Promise<void> {
    const collected = this.collecting.then(() => this.moveOutgoing());
    this.collecting = collected.catch(() => {});
    return collected;
  }

  private async moveOutgoing(): Promise<void> {
    const db = await this.main.database();
    for (;;) {
      const rows = await db.query(
        `select key, value from ${outgoingDeltas.name} order by key limit ${BATCH}`,
      );
      if (rows.length === 0) return;
      const deltas = rows.map(([, value]) => DeltaModel.fromJson(JSON.parse(value as string)));
      await this.uploading.putAll(deltas.map(keyed));
      await db.writeMany(
        `delete from ${outgoingDeltas.name} where key = ?`,
        rows.map(([key]) => [key!]),
      );
    }
  }

  /** After an import there are thousands, which need not be moved first. */
  private async dropOutgoing(): Promise<void> {
    await this.collecting;
    const db = await this.main.database();
    await db.write([{ sql: `delete from ${outgoingDeltas.name}` }]);
  }

  private async readLastTime(): Promise<number> {
    const db = await this.main.database();
    const [row] = await db.query("select seq from sqlite_sequence where name = ?", [outgoingDeltas.name]);
    return (row?.[0] as number | undefined) ?? 0;
  }
}

const untried = { attemptCount: 0, quarantined: false, lastError: null, lastAttemptAt: 0 };

const keyed = (delta: DeltaModel) => new KeyedRecord(delta.docId, delta);
const valuesOf = (records: KeyedRecord<string, DeltaModel>[]) => records.map(({ value }) => value);

async function removeFrom(store: StringKeyRepo<DeltaModel>, docId: string): Promise<void> {
  if (docId === "") await store.clear();
  else await store.deleteWhere(equals("_key", docId));
}
