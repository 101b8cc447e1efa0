import type { JsonMap } from "@/model/JsonMap";
import { KeyedRecord } from "@/model/KeyedRecord";
import type { RecordBaseModel } from "@/model/RecordBaseModel";
import { inList } from "@/storage/RecordFilter";
import type { PreparedWrite } from "@/storage/Repo";
import type { SyncingRepo } from "@/storage/SyncingRepo";

interface Entry {
  stored: JsonMap | null;
  /** Null when it is deleted. */
  value: JsonMap | null;
  /** A change of this device that is repeated often changes nothing. */
  mayBeSame: boolean;
}

/** Records of one kind while many changes are applied to them: each is read once, and written once at the end. */
export class RecordDraft<T extends RecordBaseModel> {
  private readonly entries = new Map<string, Entry>();

  constructor(private readonly repo: SyncingRepo<T>) {}

  async load(keys: Iterable<string>): Promise<void> {
    const missing = [...new Set(keys)].filter((key) => !this.entries.has(key));
    if (missing.length === 0) return;
    for (const key of missing) this.entries.set(key, { stored: null, value: null, mayBeSame: true });
    for (const [key, map] of await this.repo.readMaps(inList("_key", missing))) this.keep(key, map);
  }

  /** One that was read before stays as it is by now. */
  keep(key: string, stored: JsonMap): void {
    if (!this.entries.get(key)?.stored) this.entries.set(key, { stored, value: stored, mayBeSame: true });
  }

  get(key: string): JsonMap | null {
    return this.entries.get(key)?.value ?? null;
  }

  set(key: string, value: JsonMap | null, { isOwn = true } = {}): void {
    const { stored = null, mayBeSame = true } = this.entries.get(key) ?? {};
    this.entries.set(key, { stored, value, mayBeSame: mayBeSame && isOwn });
  }

  present(): [string, JsonMap][] {
    return [...this.entries].flatMap(([key, { value }]) => (value ? [[key, value]] : []));
  }

  /** Writes what became of the records. The values are those that are there afterwards and were not before. */
  prepare(): PreparedWrite & { values: T[] } {
    const [added, changed, deleted]: KeyedRecord<string, T>[][] = [[], [], []];
    const before = new Map<string, JsonMap>();
    for (const [key, { stored, value, mayBeSame }] of this.entries) {
      if (value === stored) continue;
      const record = new KeyedRecord(key, this.repo.recordFrom((value ?? stored)!));
      if (!value) deleted!.push(record);
      else if (!stored) added!.push(record);
      else if (!mayBeSame || JSON.stringify(record.value.toJson()) !== JSON.stringify(stored)) {
        changed!.push(record);
        before.set(key, stored);
      }
    }
    const values = [...added!, ...changed!].map((record) => record.value);
    return { ...this.repo.prepare(changed!, deleted, added, before), values };
  }
}
