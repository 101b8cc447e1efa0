import { isJsonMap, type JsonMap } from "@/model/JsonMap";
import { EventStream } from "@/platform/EventStream";
import type { LocalDbClient } from "../LocalDbClient";
import type { StoredRecord } from "../Repo";
import { StoreTable } from "../StoreTable";

/** Holds the records of which there is only one, each under its name. */
export const mainTable = new StoreTable("_main", "text");

export interface SingleRecordChange {
  /** The stored maps; null where there is none. */
  before: JsonMap | null;
  after: JsonMap | null;
}

export class SingleRecordRepo<T extends StoredRecord> {
  readonly changes = new EventStream<SingleRecordChange>();

  constructor(
    private readonly client: LocalDbClient,
    private readonly name: string,
    private readonly fromJson: (map: JsonMap) => T,
  ) {}

  async get(): Promise<T | null> {
    const map = await this.read(this.name);
    if (map === null) return null;
    if (!isJsonMap(map)) throw new TypeError(`The record "${this.name}" is not a map`);
    return this.parse(map);
  }

  /** A record from elsewhere, as far as it can be read. */
  parse(map: JsonMap): T {
    return this.fromJson(this.readable(map));
  }

  async save(record: T): Promise<void> {
    const after = record.toJson();
    const stored = await this.toStore(after);
    const before = await this.write(mainTable.putSql, mainTable.putParams(this.name, stored));
    this.changes.send({ before: before && this.readable(before), after });
  }

  /** Whether there was one. */
  async delete(): Promise<boolean> {
    const before = await this.write("delete from _main where key = ?", [this.name]);
    if (before) this.changes.send({ before: this.readable(before), after: null });
    return before !== null;
  }

  close(): void {
    this.changes.close();
  }

  /** What can be read of a stored map. */
  protected readable(map: JsonMap): JsonMap {
    return map;
  }

  protected async toStore(map: JsonMap): Promise<JsonMap> {
    return map;
  }

  protected async read(name: string): Promise<unknown> {
    const db = await this.client.database();
    const [row] = await db.query("select value from _main where key = ?", [name]);
    return row ? JSON.parse(row[0] as string) : null;
  }

  /** Gives what was stored before. */
  private async write(sql: string, params: ReturnType<StoreTable["putParams"]>): Promise<JsonMap | null> {
    const db = await this.client.database();
    const [before] = await db.write([
      { sql: "select value from _main where key = ?", params: [this.name] },
      { sql, params },
    ]);
    const [row] = before!.rows;
    return row ? JSON.parse(row[0] as string) : null;
  }
}
