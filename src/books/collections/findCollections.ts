import type { CollectionModel } from "@/model/groups/CollectionModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { CollectionRepo } from "@/storage/groups/CollectionRepo";
import { inList } from "@/storage/RecordFilter";

/** The collections with these keys, in this order. Those that are gone are left out. */
export async function findCollections(
  keys: readonly string[],
): Promise<KeyedRecord<string, CollectionModel>[]> {
  const found = await locate(CollectionRepo).find({ filter: inList("_key", keys) });
  return found.sort((a, b) => keys.indexOf(a.key) - keys.indexOf(b.key));
}
