import type { KeyedRecord } from "@/model/KeyedRecord";
import type { StoredRecord } from "./Repo";
import type { StringKeyRepo } from "./StringKeyRepo";

const BATCH = 500;

/** Changes every record of a store without a word, some at a time: all of them at once may not fit into memory. */
export async function changeInBatches<T extends StoredRecord>(
  repo: StringKeyRepo<T>,
  change: (records: readonly KeyedRecord<string, T>[]) => Promise<void>,
): Promise<void> {
  let after: KeyedRecord<string, T> | undefined;
  do {
    const records = await repo.find({ limit: BATCH, after });
    await change(records);
    await repo.putAll(records, { notify: false });
    after = records.at(-1);
  } while (after);
}
