import { type JsonMap, readIntegerOrNull, readTruth } from "./JsonMap";

/** What every stored record has: when it was made, when it last changed, and whether it is deleted. */
export abstract class RecordBaseModel {
  createdAt: number;
  updatedAt: number;
  deleted = false;

  constructor(createdAt?: number | null, updatedAt?: number | null) {
    this.createdAt = createdAt && createdAt >= 1 ? createdAt : Date.now();
    this.updatedAt = updatedAt || this.createdAt;
  }

  abstract toJson(): JsonMap;

  /** Brings in order what was changed, before it is stored or sent. */
  settle(): void {}

  touch(): void {
    this.updatedAt = Date.now();
  }

  createdAtDateTime(): Date {
    return this.createdAt < 1 ? new Date() : new Date(this.createdAt);
  }

  /** Takes over the fields given to a constructor, but for the times; one that is undefined keeps its default. */
  protected assign(fields: object): void {
    for (const [name, value] of Object.entries(fields)) {
      if (value === undefined || name === "createdAt" || name === "updatedAt") continue;
      (this as JsonMap)[name] = value;
    }
  }

  protected readBase(map: JsonMap): void {
    this.deleted = readTruth(map, "deleted");
    this.createdAt = readIntegerOrNull(map, "created_at") ?? Date.now();
    this.updatedAt = readIntegerOrNull(map, "updated_at") ?? Date.now();
  }

  /** The base keys; a record writes them after its own. */
  protected baseJson(): JsonMap {
    const map: JsonMap = {
      created_at: this.createdAt < 1 ? Date.now() : this.createdAt,
      updated_at: this.updatedAt < 1 ? Date.now() : this.updatedAt,
    };
    if (this.deleted) map.deleted = true;
    return map;
  }

  /** The order that lists of records have on every device, whatever the way in which they came together. */
  protected static inOrder<T extends RecordBaseModel>(records: readonly T[]): T[] {
    return records.toSorted((a, b) => a.createdAt - b.createdAt);
  }

  protected baseValueByKey(key: string): number | undefined {
    if (key === "created_at") return this.createdAt;
    if (key === "updated_at") return this.updatedAt;
    return undefined;
  }
}
