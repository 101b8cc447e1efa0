/*
 * Shows the groups of one kind with their number, a choice of order and a way to the search. A
 * `GroupList` loads the entries page by page as the grid nears its end, and its state decides
 * which parts appear. Choosing an order only stores the setting; the list follows the settings and
 * loads anew by itself.
 */
import { faMagnifyingGlass } from "@fortawesome/free-solid-svg-icons";
import { useCallback } from "react";
import { useSettings } from "@/state/useSettings";
import type { GroupModel } from "@/storage/groups/GroupsWithBooksUseCase";
import { groupSortKeys } from "@/storage/groups/groupSort";
import type { TextKeyIn } from "@/text/textKeys";
import { translate, translateCount } from "@/text/texts";
import { FilledButton } from "@/ui/buttons/FilledButton";
import { SortSelector } from "@/ui/choices/SortSelector";
import { pushPage } from "@/ui/navigation/navigator";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { LoadFailedView } from "@/ui/placeholders/LoadFailedView";
import { storeSetting } from "@/ui/settings/storeSetting";
import { useViewModel } from "@/ui/useViewModel";
import { GroupGrid } from "./GroupGrid";
import type { GroupKind } from "./GroupKind";
import { GroupList } from "./GroupList";
import styles from "./GroupListPage.module.css";

interface GroupListPageProps<G extends GroupModel> {
  kind: GroupKind<G>;
  /** Stands below the number of groups. */
  detail?: string;
}

/** All collections or all series. */
export function GroupListPage<G extends GroupModel>({ kind, detail }: GroupListPageProps<G>) {
  // Needed only to mark the chosen order in the selector. A stored value that is not among
  // `groupSortKeys` gives index -1, which is raised to 0, so the first order is marked.
  const settings = useSettings();
  const [{ entries, count, status, turn }, groups] = useViewModel(() => new GroupList(kind));
  // Keeps the same function between renders as long as the list is the same one.
  const loadMore = useCallback(() => void groups.loadMore(), [groups]);
  // Takes only keys that collections and series both have, so the joined key exists for either
  // name: "title" becomes "collection.title" or "series.title".
  const text = (key: TextKeyIn<"collection"> & TextKeyIn<"series">) => translate(`${kind.name}.${key}`);
  const search = {
    icon: faMagnifyingGlass,
    label: text("search.title"),
    onTap: () => pushPage(kind.searchPage),
  };
  // The parts below depend on separate conditions. A count that isn't known yet reads as 0 in the
  // subtitle, but the button for a first group waits for a real 0. Once there are entries, the
  // grid's own tile takes over adding. A failed load puts the retry view below whatever entries
  // are already there.
  return (
    <AppScaffold
      title={text("title")}
      subtitle={
        count === 0 ? (
          text("countEmpty")
        ) : (
          <>
            {translateCount(`${kind.name}.countN`, count ?? 0)}
            {detail && <br />}
            {detail}
          </>
        )
      }
      actions={[search]}
      isWide
      gap={16}
    >
      {count === 0 && (
        <div className={styles.empty}>
          <FilledButton label={text("add.title")} onTap={kind.add} />
        </div>
      )}
      {entries.length > 0 && (
        <>
          <SortSelector
            className={styles.sort}
            title={translate("selectSortMethod")}
            options={groupSortKeys.map((key) => text(`sort.${key}`))}
            selectedIndex={Math.max(
              groupSortKeys.indexOf(settings[kind.sortSetting] as (typeof groupSortKeys)[number]),
              0,
            )}
            onSelect={(index) => storeSetting(kind.sortSetting, groupSortKeys[index] ?? "createdDesc")}
          />
          <GroupGrid kind={kind} groups={entries} onAdd={kind.add} onNearEnd={loadMore} turn={turn} />
        </>
      )}
      {status === "failed" && <LoadFailedView onRetry={() => groups.reload()} />}
    </AppScaffold>
  );
}
