/*
 * Gives a page the current state of the group it was opened with. A view model starts from the
 * opened record, listens to the repository of the kind and replaces its state with each changed
 * record of the same key. When the group is deleted, it calls back and the page closes.
 */
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/state/locator";
import { ViewModel } from "@/state/ViewModel";
import type { GroupModel } from "@/storage/groups/GroupsWithBooksUseCase";
import { usePage } from "@/ui/navigation/useRoute";
import { useViewModel } from "@/ui/useViewModel";
import type { GroupKind } from "./GroupKind";

interface GroupState<G extends GroupModel> {
  group: KeyedRecord<string, G>;
}

/** One collection or series, as it changes. */
class GroupViewModel<G extends GroupModel> extends ViewModel<GroupState<G>> {
  constructor(
    private readonly kind: GroupKind<G>,
    group: KeyedRecord<string, G>,
    private readonly onDeleted: () => void,
  ) {
    super({ group });
  }

  override start(): void {
    const { key } = this.state.group;
    this.own(
      locate(this.kind.repo).changes.listen(({ type, record }) => {
        // A change that comes without a record isn't skipped here; it ends in onDeleted below,
        // just like a deletion of this group.
        if (record && record.key !== key) return;
        if (record && type !== "delete") this.setState({ group: record });
        else this.onDeleted();
      }),
    );
  }
}

/** The group that a page is about, as it is now. The page closes when somebody deletes it. */
export function useGroup<G extends GroupModel>(
  kind: GroupKind<G>,
  opened: KeyedRecord<string, G>,
): KeyedRecord<string, G> {
  const page = usePage();
  const [{ group }] = useViewModel(() => new GroupViewModel(kind, opened, () => page.close()));
  return group;
}
