import type { JsonMap } from "@/model/JsonMap";
import { KeyedRecord } from "@/model/KeyedRecord";
import type { RecordBaseModel } from "@/model/RecordBaseModel";
import type { DeltaModel, DeltaType } from "@/model/sync/DeltaModel";
import type { SqlStatement } from "@/platform/database";
import type { LocalDbClient } from "./LocalDbClient";
import { mapInSlices } from "./mapInSlices";
import { inList, type RecordFilter, toDbFilter } from "./RecordFilter";
import type { PreparedWrite, RecordKind, RepoChangeEvent, WriteOptions } from "./Repo";
import { StringKeyRepo, updated } from "./StringKeyRepo";
import type { DeltaRepo } from "./sync/DeltaRepo";

/** A kind of record that travels to the reader's other devices. */
interface SyncedKind<T> extends RecordKind<T> {
  modelType: DeltaType;
  addDelta(value: T): DeltaModel;
  updateDelta(stored: T, value: T): DeltaModel;
  deleteDelta(value: T): DeltaModel;
}

export interface SyncOptions extends WriteOptions {
  /** What the other devices are told, kept or lost together with the records. With null they learn nothing. */
  delta: DeltaModel | null;
}

export interface SaveOptions extends WriteOptions {
  /** Off when the change follows from another one, which each device repeats for itself. */
  createDelta?: boolean;
  /** What the other devices are told beside the difference, once the edit is done. */
  beside?: () => JsonMap;
}

/** A record as it is to be stored, and as it was; null for a new one. */
export interface RecordChange<T> {
  record: KeyedRecord<string, T>;
  stored: T | null;
}

/** What an edit answers when there was nothing to change: then nothing is stored. */
export const UNCHANGED = Symbol("unchanged");

/**
 * Changes a record; `stored` is left as it is. It may take its time, but must not wait for another change of the same
 * kind of record.
 */
export type Edit<T> = (value: T, stored: T) => unknown;

/**
 * Records of a kind that travels. `add`, `update` and `delete` write what they are given; `addNew`, `save`, `change` and
 * `remove` are for what the reader does: they set the times and tell the other devices.
 */
export class SyncingRepo<T extends RecordBaseModel> extends StringKeyRepo<T, SyncOptions> {
  constructor(
    client: LocalDbClient,
    protected override readonly kind: SyncedKind<T>,
    protected readonly deltas: DeltaRepo,
  ) {
    super(client, kind);
  }

  get modelType(): DeltaType {
    return this.kind.modelType;
  }

  override async putAll(records: readonly KeyedRecord<string, T>[], options: SyncOptions): Promise<void> {
    if (!options.delta && !options.along) return super.putAll(records, options);
    const statements = await mapInSlices(records, ({ key, value }) => this.putStatement(key, value));
    await this.write(statements, records.map(updated), options);
  }

  override add(value: T, options: SyncOptions & { key?: string }): Promise<KeyedRecord<string, T>> {
    return super.add(value, options);
  }

  override update(record: KeyedRecord<string, T>, options: SyncOptions): Promise<void> {
    return super.update(record, options);
  }

  override async delete(record: KeyedRecord<string, T>, options: SyncOptions): Promise<void> {
    await super.delete(record, options);
    await this.deltas.removePendingOf(this.modelType, record.key);
  }

  async addNew(value: T, options: WriteOptions & { key?: string } = {}): Promise<KeyedRecord<string, T>> {
    value.settle();
    return this.add(value, { ...options, delta: await this.addDelta(value) });
  }

  /** Stores a whole record: in the place of the stored one, or as a new one. */
  save(record: KeyedRecord<string, T>, options: SaveOptions = {}): Promise<void> {
    return this.inTurn(async () => this.saveOver(await this.get(record.key), record, options));
  }

  /**
   * Changes a record as it is stored at this moment, so that nothing is lost that was written since a page showed it.
   * Null when it is gone.
   */
  change(key: string, edit: Edit<T>, options: SaveOptions = {}): Promise<KeyedRecord<string, T> | null> {
    return this.inTurn(async () => {
      // Read twice: one to change, and one to tell the difference.
      const [stored, record] = [await this.get(key), await this.get(key)];
      if (!record || !stored) return null;
      if ((await edit(record.value, stored.value)) === UNCHANGED) return record;
      await this.saveOver(stored, record, options);
      return record;
    });
  }

  /** The same for many records, in one transaction: all of them are changed, or none. Answers with those that were. */
  changeAll(
    keys: readonly string[],
    edit: Edit<T>,
    options?: WriteOptions,
  ): Promise<KeyedRecord<string, T>[]> {
    return this.inTurn(async () => {
      const filter = inList("_key", keys);
      const stored = new Map((await this.find({ filter })).map(({ key, value }) => [key, value]));
      const changes: RecordChange<T>[] = [];
      await mapInSlices(await this.find({ filter }), async (record) => {
        const before = stored.get(record.key)!;
        if ((await edit(record.value, before)) === UNCHANGED) return;
        record.value.touch();
        changes.push({ record, stored: before });
      });
      if (changes.length > 0) await this.saveChanges(changes, options);
      return changes.map(({ record }) => record);
    });
  }

  /** Stores new and changed records in one transaction. Whoever calls it keeps others from changing them meanwhile. */
  async saveChanges(changes: readonly RecordChange<T>[], options?: WriteOptions): Promise<void> {
    const { statements, announce } = await this.prepareChanges(changes);
    await super.write(statements, [], options);
    await announce();
  }

  /** The same for records that are to be written together with those of other stores. */
  async prepareChanges(changes: readonly RecordChange<T>[]): Promise<PreparedWrite> {
    const statements = await mapInSlices(changes, async ({ record: { key, value }, stored }) => {
      value.settle();
      const delta = stored
        ? await this.updateDelta(new KeyedRecord(key, stored), value)
        : await this.addDelta(value);
      return [this.putStatement(key, value), await this.keepDelta(delta, key)];
    });
    return {
      statements: statements.flat(),
      announce: () => {
        this.emitChanges(changes.map(({ record, stored }) => ({ type: stored ? "update" : "add", record })));
        this.deltas.announce();
      },
    };
  }

  /** Changes many records in one transaction, without a word to the other devices but for the given delta. */
  rewrite(filter: RecordFilter, edit: (value: T) => void, options: SyncOptions): Promise<void> {
    return this.inTurn(async () => {
      const records = await this.find({ filter });
      for (const { value } of records) edit(value);
      await this.putAll(records, options);
    });
  }

  /** Deletes one or many, in one transaction. */
  remove(
    records: KeyedRecord<string, T> | readonly KeyedRecord<string, T>[],
    { along, ...options }: SaveOptions = {},
  ): Promise<void> {
    return this.inTurn(async () => {
      const removal = await this.prepareRemoval([records].flat(), options);
      await super.write(removal.statements, [], { along });
      await removal.announce();
    });
  }

  /** For records that are to go together with those of another store. */
  async prepareRemoval(
    records: readonly KeyedRecord<string, T>[],
    { createDelta = true, notify }: SaveOptions = {},
  ): Promise<PreparedWrite> {
    const statements: SqlStatement[] = [];
    for (const [index, record] of records.entries()) {
      statements.push(this.deleteStatement(record.key));
      if (!createDelta) continue;
      const delta = await this.deleteDelta(record, records.slice(0, index));
      statements.push(await this.keepDelta(delta, record.key));
    }
    const changes = records.map((record) => ({ type: "delete", record }) as const);
    return {
      statements,
      announce: async () => {
        this.emitChanges(changes, { notify });
        if (createDelta) this.deltas.announce();
        await this.deltas.removePendingOf(this.modelType, ...records.map(({ key }) => key));
      },
    };
  }

  /** The records as they lie in the store, for changes that come field by field. */
  async readMaps(filter: RecordFilter): Promise<[string, JsonMap][]> {
    const db = await this.client.database();
    const condition = toDbFilter(filter, this.table)!;
    const sql = `select key, value from "${this.table.name}" where ${condition.sql}`;
    const rows = await db.query(sql, condition.params);
    return rows.map(([key, value]) => [key as string, JSON.parse(value as string)]);
  }

  recordFrom(map: JsonMap): T {
    return this.kind.fromJson(map);
  }

  /** Only then it is brought in order: what is merely read or told of stays as it is. */
  protected override mapToStore(value: T): JsonMap {
    value.settle();
    return super.mapToStore(value);
  }

  protected async addDelta(value: T): Promise<DeltaModel> {
    return this.kind.addDelta(value);
  }

  protected async updateDelta(stored: KeyedRecord<string, T>, value: T): Promise<DeltaModel> {
    return this.kind.updateDelta(stored.value, value);
  }

  /** `gone` are those that are deleted together with the record, before it. */
  protected async deleteDelta(
    { value }: KeyedRecord<string, T>,
    _gone: readonly KeyedRecord<string, T>[],
  ): Promise<DeltaModel> {
    return this.kind.deleteDelta(value);
  }

  protected override async write(
    statements: SqlStatement[],
    changes: readonly RepoChangeEvent<string, T>[],
    options?: SyncOptions,
  ): Promise<void> {
    const delta = options?.delta;
    if (!delta) return super.write(statements, changes, options);
    const kept = await this.keepDelta(delta, changes[0]?.record?.key);
    await super.write([...statements, kept], changes, options);
    this.deltas.announce();
  }

  /** A change of a tag has its own type and key, and may concern no book at all. */
  private keepDelta(delta: DeltaModel, key: string | null = null): Promise<SqlStatement> {
    delta.type ??= this.modelType;
    delta.modelKey ??= key;
    return this.deltas.outgoing(delta);
  }

  private async saveOver(
    stored: KeyedRecord<string, T> | null,
    record: KeyedRecord<string, T>,
    { createDelta = true, beside, ...options }: SaveOptions,
  ): Promise<void> {
    record.value.settle();
    record.value.touch();
    const { key, value } = record;
    const delta = stored ? () => this.updateDelta(stored, value) : () => this.addDelta(value);
    const told = { ...options, delta: createDelta ? await delta() : null };
    if (told.delta && beside) Object.assign(told.delta.data, beside());
    if (stored) await this.update(record, told);
    else await this.add(value, { ...told, key });
  }
}
