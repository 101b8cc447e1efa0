import type { JsonMap } from "@/model/JsonMap";
import { KeyedRecord } from "@/model/KeyedRecord";
import type { LocalDbClient } from "../LocalDbClient";
import { greater, less } from "../RecordFilter";
import { StringKeyRepo } from "../StringKeyRepo";
import { knownChanges } from "./deltaTables";

const KEPT_MS = 30 * 24 * 60 * 60 * 1000;

/** A change as the account holds it. */
export class KnownChange {
  constructor(readonly map: JsonMap) {}

  get id(): string {
    return `${this.map.created_at}-${this.map.did}`;
  }

  get uploadedAt(): number {
    return this.map.uploaded_at;
  }

  toJson(): JsonMap {
    return this.map;
  }
}

/**
 * What this device has sent and fetched in the last 30 days. Should the server be put back to an earlier state, it gets from
 * here what it has lost.
 */
export class KnownChangeRepo extends StringKeyRepo<KnownChange> {
  constructor(client: LocalDbClient) {
    super(client, { table: knownChanges, fromJson: (map) => new KnownChange(map) });
  }

  /** Each has to bear the time at which the server took it. */
  async keep(changes: readonly JsonMap[]): Promise<void> {
    if (changes.length === 0) return;
    const records = changes.map((map) => new KnownChange(map)).map((one) => new KeyedRecord(one.id, one));
    await this.putAll(records, { notify: false });
  }

  /** Null when nothing is known, or no more. */
  async newest(): Promise<KnownChange | null> {
    const [newest] = await this.find({ sort: { field: "uploaded_at", ascending: false }, limit: 1 });
    return newest?.value ?? null;
  }

  /** In the order in which the server took them. */
  async after(time: number, limit: number): Promise<KnownChange[]> {
    const sort = { field: "uploaded_at", ascending: true };
    const found = await this.find({ filter: greater("uploaded_at", time), sort, limit });
    return found.map(({ value }) => value);
  }

  /** The account's database holds them by now. */
  async forgetUntil(time: number): Promise<void> {
    await this.deleteWhere(less("uploaded_at", time, { orEqual: true }));
  }

  /** Of those that are too old to be kept, the last one stays: an account that has it has the others, too. */
  async forgetOld(): Promise<void> {
    const last = await this.lastForgotten();
    if (last) await this.deleteWhere(less("uploaded_at", last.uploadedAt));
  }

  /** Null while all changes are kept that came after the account's database. */
  async lastForgotten(): Promise<KnownChange | null> {
    const filter = less("uploaded_at", Date.now() - KEPT_MS);
    const [last] = await this.find({ filter, sort: { field: "uploaded_at", ascending: false }, limit: 1 });
    return last?.value ?? null;
  }
}
