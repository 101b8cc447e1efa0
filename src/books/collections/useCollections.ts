import { useEffect } from "react";
import type { CollectionModel } from "@/model/CollectionModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { logError } from "@/platform/log";
import { locate } from "@/state/locator";
import { ViewModel } from "@/state/ViewModel";
import { CollectionRepo } from "@/storage/groups/CollectionRepo";
import { inList } from "@/storage/RecordFilter";
import { useViewModel } from "@/ui/useViewModel";

type Collection = KeyedRecord<string, CollectionModel>;

class CollectionsByKey extends ViewModel<{ collections: readonly Collection[] }> {
  private keys: readonly string[] = [];

  constructor() {
    super({ collections: [] });
  }

  override start(): void {
    this.own(locate(CollectionRepo).changes.listen(() => this.load()));
  }

  show(keys: readonly string[]): void {
    this.keys = keys;
    void this.load();
  }

  private async load(): Promise<void> {
    const { keys } = this;
    const read = () => locate(CollectionRepo).find({ filter: inList("_key", keys) });
    await this.latest("collections", read, (found) => {
      this.setState({ collections: found.sort((a, b) => keys.indexOf(a.key) - keys.indexOf(b.key)) });
    }).catch((error) => logError("Collections can't be read", error));
  }
}

/** The collections with these keys, in this order and as they change. */
export function useCollections(keys: readonly string[]): readonly Collection[] {
  const [{ collections }, viewModel] = useViewModel(() => new CollectionsByKey());
  useEffect(() => viewModel.show(keys), [viewModel, keys]);
  return collections;
}
