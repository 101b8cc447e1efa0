import type { JsonMap } from "@/model/JsonMap";
import { KeyedRecord } from "@/model/KeyedRecord";
import type { SqlStatement } from "@/platform/database";
import { mapInSlices } from "./mapInSlices";
import { type PreparedWrite, Repo, type RepoChangeEvent, type StoredRecord, type WriteOptions } from "./Repo";
import { RepoException } from "./RepoException";

/** Records under texts that we choose. */
export class StringKeyRepo<T extends StoredRecord, Options extends WriteOptions = WriteOptions> extends Repo<
  string,
  T,
  Options
> {
  private lastKey = 0;

  /** Adds a record under a new key; under a given one it takes the place of another. */
  async add(value: T, options?: Options & { key?: string }): Promise<KeyedRecord<string, T>> {
    const record = new KeyedRecord(options?.key ?? (await this.newKeys())[0]!, value);
    await this.put({ type: "add", record }, options);
    return record;
  }

  update(record: KeyedRecord<string, T>, options?: Options): Promise<void> {
    return this.put(updated(record), options);
  }

  /** Stores all of them, or none. */
  async putAll(
    records: readonly KeyedRecord<string, T>[],
    options?: Pick<WriteOptions, "notify">,
  ): Promise<void> {
    const db = await this.client.database();
    const rows = await mapInSlices(records, ({ key, value }) =>
      this.table.putParams(key, this.mapToStore(value)),
    );
    await db.writeMany(this.table.putSql, rows);
    this.emitChanges(records.map(updated), options);
  }

  /**
   * For changes that must not stand without those of another store, nor those without them. `before` has changed records
   * as they lie in the store, where that is known.
   */
  prepare(
    changed: readonly KeyedRecord<string, T>[],
    deleted: readonly KeyedRecord<string, T>[] = [],
    added: readonly KeyedRecord<string, T>[] = [],
    before: ReadonlyMap<string, JsonMap> = new Map(),
  ): PreparedWrite {
    const puts = [...added, ...changed].map(({ key, value }) => {
      const stored = before.get(key);
      if (!stored) return this.putStatement(key, value);
      return this.table.changeStatement(key, stored, this.mapToStore(value));
    });
    const additions = added.map((record) => ({ type: "add" as const, record }));
    const deletions = deleted.map((record) => ({ type: "delete" as const, record }));
    return {
      statements: [...puts, ...deleted.map(({ key }) => this.deleteStatement(key))],
      announce: () => this.emitChanges([...additions, ...changed.map(updated), ...deletions]),
    };
  }

  /** Makes records sort as just changed, for another store to write along. Nobody is told. */
  touchStatement(keys: readonly string[]): SqlStatement {
    const { column } = this.table.filterColumn("updated_at");
    const now = Date.now();
    return {
      sql: `update "${this.table.name}" set ${column} = ?, value = json_set(value, '$.updated_at', ?) where key in (select value from json_each(?)) and json_valid(value)`,
      params: [now, now, JSON.stringify(keys)],
    };
  }

  private async put(change: RepoChangeEvent<string, T>, options?: Options): Promise<void> {
    const { key, value } = change.record!;
    if (key === "") throw new RepoException("301", "You need a key!");
    await this.write([this.putStatement(key, value)], [change], options);
  }

  /** Keys for records that are yet to be stored: the present time in microseconds, but above every key given before. */
  async newKeys(count = 1): Promise<string[]> {
    const db = await this.client.database();
    const [row] = await db.query(`select max(key) from "${this.table.name}"`);
    const greatest = Number(row![0]);
    const above = Number.isSafeInteger(greatest) ? greatest + 1 : 0;
    const first = Math.max(Date.now() * 1000, this.lastKey + 1, above);
    this.lastKey = first + count - 1;
    return Array.from({ length: count }, (_, index) => String(first + index));
  }
}

export function updated<T>(record: KeyedRecord<string, T>): RepoChangeEvent<string, T> {
  return { type: "update", record };
}
