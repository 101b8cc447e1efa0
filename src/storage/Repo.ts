import type { JsonMap } from "@/model/JsonMap";
import { KeyedRecord, type RecordKey } from "@/model/KeyedRecord";
import type { SqlStatement, SqlValue } from "@/platform/database";
import { EventStream } from "@/platform/EventStream";
import { logDebug, logError } from "@/platform/log";
import type { LocalDbClient } from "./LocalDbClient";
import { mapInSlices } from "./mapInSlices";
import { type RecordFilter, toDbFilter } from "./RecordFilter";
import { type Order, orderOf, queryText, type RepoQuery, toFinder } from "./RepoQuery";
import type { StoreTable } from "./StoreTable";

type RepoChangeType = "add" | "update" | "delete" | "clear";

export interface RepoChangeEvent<K extends RecordKey, T> {
  type: RepoChangeType;
  /** Null when the whole store was emptied. */
  record: KeyedRecord<K, T> | null;
}

export interface WriteOptions {
  /** Whether the change is announced. */
  notify?: boolean;
  /** What is written in the same transaction: all of it is kept, or none. */
  along?: () => PreparedWrite;
}

/** Changed records of one store, for another one of the same database to write along with its own. */
export interface PreparedWrite {
  statements: SqlStatement[];
  /** Tells of the changes, once they are written. */
  announce(): void | Promise<void>;
}

export interface StoredRecord {
  toJson(): JsonMap;
}

export interface RecordKind<T> {
  table: StoreTable;
  fromJson(map: JsonMap): T;
  /** Where it is another than the record's own. */
  toJson?(record: T): JsonMap;
}

/** The records of one store. Every change is announced once it is written. */
export abstract class Repo<
  K extends RecordKey,
  T extends StoredRecord,
  Options extends WriteOptions = WriteOptions,
> {
  readonly changes = new EventStream<RepoChangeEvent<K, T>>();
  protected readonly table: StoreTable;
  /** Where records stood when they were read as the last of a page: they may have changed since. */
  private readonly places = new WeakMap<KeyedRecord<K, T>, { order: string; place: SqlValue[] }>();
  private turn: Promise<unknown> = Promise.resolve();

  constructor(
    protected readonly client: LocalDbClient,
    protected readonly kind: RecordKind<T>,
  ) {
    this.table = kind.table;
  }

  /** A record that can't be read is reported and left out; it stays stored as it is. */
  async find(query: RepoQuery<K, T> = {}): Promise<KeyedRecord<K, T>[]> {
    logDebug(() => `${this.table.name}: ${queryText(query)}`);
    const db = await this.client.database();
    const order = orderOf(query, this.table);
    let found: KeyedRecord<K, T>[] = [];
    let place = query.after && this.placeOf(query.after, order);
    let { offset, limit } = query;
    do {
      const { sql, params } = toFinder({ ...query, offset, limit }, this.table, place);
      const rows = await db.query(sql, params);
      const records = await mapInSlices(rows, ([key, value]) =>
        this.readOrReport(key as K, () => this.read(key as K, value as string)),
      );
      const readable = records.filter((record) => record !== null);
      found = found.concat(readable);
      place = rows.at(-1)?.slice(2) ?? place;
      // A page is filled up with as many records as could not be read.
      if (limit !== undefined) limit = records.length - readable.length;
      offset = 0;
    } while (limit);
    if (place && found.length > 0) this.places.set(found.at(-1)!, { order: String(order.columns), place });
    return found;
  }

  async get(key: K): Promise<KeyedRecord<K, T> | null> {
    const db = await this.client.database();
    const [row] = await db.query(`select value from "${this.table.name}" where key = ?`, [key]);
    return row ? this.read(key, row[0] as string) : null;
  }

  async count(filter?: RecordFilter): Promise<number> {
    const db = await this.client.database();
    const condition = toDbFilter(filter, this.table);
    const where = condition ? ` where ${condition.sql}` : "";
    const [row] = await db.query(`select count(*) from "${this.table.name}"${where}`, condition?.params);
    return row![0] as number;
  }

  /** Some fields of every record, or of those that meet the condition: for what has to look at thousands of them. */
  async readFields(names: readonly string[], filter?: RecordFilter): Promise<{ key: K; fields: JsonMap }[]> {
    const db = await this.client.database();
    const columns = names.map(() => "value -> ?").join(", ");
    const condition = toDbFilter(filter, this.table);
    const where = condition ? `${condition.sql} and json_valid(value)` : "json_valid(value)";
    const sql = `select key, ${columns} from "${this.table.name}" where ${where} order by key`;
    const rows = await db.query(sql, [...names, ...(condition?.params ?? [])]);
    return rows.map(([key, ...values]) => ({
      key: key as K,
      fields: Object.fromEntries(
        names.map((name, index) => [name, JSON.parse((values[index] as string) ?? "null")]),
      ),
    }));
  }

  async delete(record: KeyedRecord<K, T>, options?: Options): Promise<void> {
    await this.write([this.deleteStatement(record.key)], [{ type: "delete", record }], options);
  }

  /** Deletes without a word whatever meets the condition. */
  async deleteWhere(filter: RecordFilter): Promise<void> {
    const { sql, params } = toDbFilter(filter, this.table)!;
    const db = await this.client.database();
    await db.write([{ sql: `delete from "${this.table.name}" where ${sql}`, params }]);
  }

  async clear(options?: Options): Promise<void> {
    await this.write([this.clearStatement()], [{ type: "clear", record: null }], options);
  }

  /**
   * Runs tasks that read records, change and store them one after the other, so that none undoes what another has
   * just stored. A task must not wait for another turn of the same repository.
   */
  inTurn<R>(task: () => Promise<R>): Promise<R> {
    const result = this.turn.then(task);
    this.turn = result.catch(() => {});
    return result;
  }

  close(): void {
    this.changes.close();
  }

  /** Writes in one transaction, and then tells of the changes. */
  protected async write(
    statements: SqlStatement[],
    changes: readonly RepoChangeEvent<K, T>[],
    options?: WriteOptions,
  ): Promise<void> {
    const along = options?.along?.();
    const db = await this.client.database();
    await db.write(along ? [...statements, ...along.statements] : statements);
    this.emitChanges(changes, options);
    await along?.announce();
  }

  protected emitChanges(
    changes: readonly RepoChangeEvent<K, T>[],
    { notify = true }: WriteOptions = {},
  ): void {
    if (!notify) return;
    for (const change of changes) {
      logDebug(() => this.changeText(change));
      this.changes.send(change);
    }
  }

  protected deleteStatement(key: K): SqlStatement {
    return { sql: `delete from "${this.table.name}" where key = ?`, params: [key] };
  }

  protected clearStatement(): SqlStatement {
    return { sql: `delete from "${this.table.name}"` };
  }

  /** Without a key, the database gives the next number. */
  protected putStatement(key: K | null, value: T): SqlStatement {
    return { sql: this.table.putSql, params: this.table.putParams(key, this.mapToStore(value)) };
  }

  /** A record that is about to be written. */
  protected mapToStore(value: T): JsonMap {
    return this.toMap(value);
  }

  protected toMap(value: T): JsonMap {
    return this.kind.toJson?.(value) ?? value.toJson();
  }

  private changeText({ type, record }: RepoChangeEvent<K, T>): string {
    const value = record && JSON.stringify(this.toMap(record.value));
    return `EventStream.send() type = ${record?.value?.constructor.name}, event = ${type}\nkey = ${record?.key}\nvalue = ${value}`;
  }

  private placeOf(record: KeyedRecord<K, T>, { columns }: Order): SqlValue[] {
    const known = this.places.get(record);
    if (known?.order === String(columns)) return known.place;
    return this.table.place(columns, record.key, this.toMap(record.value));
  }

  private read(key: K, value: string): KeyedRecord<K, T> {
    return new KeyedRecord(key, this.kind.fromJson(JSON.parse(value)));
  }

  /** Null, and a word in the log, for a record that can't be read. */
  protected readOrReport<R>(key: K, read: () => R): R | null {
    try {
      return read();
    } catch (error) {
      logError(`The record ${key} of "${this.table.name}" can't be read`, error);
      return null;
    }
  }
}
