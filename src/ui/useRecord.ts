import type { KeyedRecord } from "@/model/KeyedRecord";
import type { EventStream } from "@/platform/EventStream";
import { type Class, locate } from "@/platform/locator";
import { ViewModel } from "@/state/ViewModel";
import type { RepoChangeEvent } from "@/storage/Repo";
import { usePage } from "./navigation/useRoute";
import { useViewModel } from "./useViewModel";

type FollowedRepo<T> = Class<{ changes: EventStream<RepoChangeEvent<string, T>> }>;

/** One stored record, as it changes. */
class RecordViewModel<T> extends ViewModel<{ record: KeyedRecord<string, T> }> {
  constructor(
    private readonly repo: FollowedRepo<T>,
    record: KeyedRecord<string, T>,
    private readonly onDeleted: () => void,
  ) {
    super({ record });
  }

  override start(): void {
    const { key } = this.state.record;
    this.own(
      locate(this.repo).changes.listen(({ type, record }) => {
        if (record && record.key !== key) return;
        if (record && type !== "delete") this.setState({ record });
        else this.onDeleted();
      }),
    );
  }
}

/** The record that a page is about, as it is now. The page closes when somebody deletes it. */
export function useRecord<T>(repo: FollowedRepo<T>, opened: KeyedRecord<string, T>): KeyedRecord<string, T> {
  const page = usePage();
  const [{ record }] = useViewModel(() => new RecordViewModel(repo, opened, () => page.close()));
  return record;
}
