/*
 * Gives a component the collections for a list of keys and keeps them up to date. The hook passes
 * the keys to a view model, which remembers them and reloads; each load looks up the keys
 * remembered last. Until the first load is done, the answer is an empty list.
 */
import { useEffect } from "react";
import type { CollectionModel } from "@/model/groups/CollectionModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { CollectionRepo } from "@/storage/groups/CollectionRepo";
import { useViewModel } from "@/ui/useViewModel";
import { findCollections } from "./findCollections";

type Collection = KeyedRecord<string, CollectionModel>;

class CollectionsByKey extends SummaryViewModel<{ collections: readonly Collection[] }> {
  private keys: readonly string[] = [];

  constructor() {
    super({ collections: [] });
  }

  override start(): void {
    this.follow(locate(CollectionRepo).changes);
    super.start();
  }

  show(keys: readonly string[]): void {
    this.keys = keys;
    void this.reload();
  }

  protected async load() {
    return { collections: await findCollections(this.keys) };
  }
}

/** The collections with these keys, in this order and as they change. */
export function useCollections(keys: readonly string[]): readonly Collection[] {
  const [{ collections }, viewModel] = useViewModel(() => new CollectionsByKey());
  // A new array counts as a change even if it holds the same keys, so callers should keep theirs
  // between renders.
  useEffect(() => viewModel.show(keys), [viewModel, keys]);
  return collections;
}
