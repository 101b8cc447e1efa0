/*
 * Searches the groups of one kind by name. The field hands the text to the `typed` query of a
 * `GroupList`, which restarts the list; entries and count are then both loaded for that text, and
 * the results appear in the same grid as on the list page.
 */
import { useCallback } from "react";
import type { GroupModel } from "@/storage/groups/GroupsWithBooksUseCase";
import { translate } from "@/text/texts";
import { SearchField } from "@/ui/fields/SearchField";
import { LargeTitleScaffold } from "@/ui/page/LargeTitleScaffold";
import { SearchResults } from "@/ui/search/SearchResults";
import { useViewModel } from "@/ui/useViewModel";
import { GroupGrid } from "./GroupGrid";
import type { GroupKind } from "./GroupKind";
import { GroupList } from "./GroupList";

/** Finds collections or series by their name. */
export function GroupSearchPage<G extends GroupModel>({ kind }: { kind: GroupKind<G> }) {
  // The state is left out here because `SearchResults` gets the list itself and passes `entries`
  // and `turn` on to the grid.
  const [, groups] = useViewModel(() => new GroupList(kind));
  const loadMore = useCallback(() => void groups.loadMore(), [groups]);
  // Without `onAdd` and `onTap` the grid has no tile for a new group, and a tap opens the group
  // found.
  return (
    <LargeTitleScaffold
      title={translate(`${kind.name}.search.title`)}
      search={
        <SearchField
          hint={translate(`${kind.name}.search.hint`)}
          autoFocus
          onChange={groups.typed.type}
          onSubmit={groups.typed.find}
        />
      }
    >
      <SearchResults found={groups} countText={`${kind.name}.countN`}>
        {({ entries, turn }) => <GroupGrid kind={kind} groups={entries} onNearEnd={loadMore} turn={turn} />}
      </SearchResults>
    </LargeTitleScaffold>
  );
}
