/*
 * Writes records whose number keys are handed out by the database. Inserts go out with a null key,
 * the new keys are read from the results by position, and the changes are announced after the
 * write has succeeded. Updates keep the key that the record already carries.
 */
import { KeyedRecord } from "@/model/KeyedRecord";
import type { SqlResult, SqlStatement } from "@/platform/database";
import { Repo, type RepoChangeEvent, type StoredRecord, type WriteOptions } from "./Repo";

/** Records under numbers that the database gives. */
export class IntKeyRepo<T extends StoredRecord> extends Repo<number, T> {
  async add(value: T, options?: WriteOptions): Promise<KeyedRecord<number, T>> {
    const [record] = await this.addAll([value], options);
    return record!;
  }

  /** Stores all of them, or none. */
  async addAll(values: readonly T[], options?: WriteOptions): Promise<KeyedRecord<number, T>[]> {
    const db = await this.client.database();
    const added = withKeys(values, await db.write(values.map((value) => this.putStatement(null, value))));
    this.emitChanges(added.map(addition), options);
    return added;
  }

  /** Stores these records in the place of everything that the store held. */
  async replaceAll(values: readonly T[], options?: WriteOptions): Promise<void> {
    const db = await this.client.database();
    // The first result belongs to the clearing and is skipped. Three values give four results, and
    // without the skip each record would be paired with the result before its own.
    const [, ...results] = await db.write([
      this.clearStatement(),
      ...values.map((value) => this.putStatement(null, value)),
    ]);
    // The clearing is announced ahead of the additions, so a listener that applies the events in
    // turn ends with the new records.
    this.emitChanges([{ type: "clear", record: null }, ...withKeys(values, results).map(addition)], options);
  }

  /** A record that is gone stays gone. */
  async update(record: KeyedRecord<number, T>, options?: WriteOptions): Promise<void> {
    await this.write([this.updateStatement(record)], [{ type: "update", record }], options);
  }

  /**
   * `putParams` puts the key first, but the update takes it last: [7, a, b] becomes [a, b, 7].
   */
  protected updateStatement(record: KeyedRecord<number, T>): SqlStatement {
    const [key, ...columns] = this.table.putParams(record.key, this.mapToStore(record.value));
    return { sql: this.table.updateSql(), params: [...columns, key!] };
  }
}

function withKeys<T>(values: readonly T[], results: readonly SqlResult[]): KeyedRecord<number, T>[] {
  return values.map((value, index) => new KeyedRecord(results[index]!.lastId, value));
}

function addition<T>(record: KeyedRecord<number, T>): RepoChangeEvent<number, T> {
  return { type: "add", record };
}
