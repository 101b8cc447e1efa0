import type { GroupKind } from "@/books/groups/GroupKind";
import { GroupTile } from "@/books/groups/GroupTile";
import type { GroupModel } from "@/storage/groups/GroupsWithBooksUseCase";
import { translate } from "@/text/texts";
import { pushPage } from "@/ui/navigation/navigator";
import { useViewModel } from "@/ui/useViewModel";
import styles from "./GroupsCard.module.css";
import { GroupsCardViewModel } from "./GroupsCardViewModel";
import { HomeSectionHeader } from "./HomeSectionHeader";

/** The first of the reader's collections or series. */
export function GroupsCard<G extends GroupModel>({ kind }: { kind: GroupKind<G> }) {
  const [{ groups }] = useViewModel(() => new GroupsCardViewModel(kind));
  return (
    <section>
      <HomeSectionHeader title={translate(`${kind.name}.title`)} onShowAll={() => pushPage(kind.listPage)} />
      {groups?.length === 0 ? (
        <p className={styles.empty}>{translate(`${kind.name}.countEmpty`)}</p>
      ) : (
        <ul className={styles.strip}>
          {groups?.map((entry) => (
            <li key={entry.key}>
              <GroupTile
                entry={entry}
                width="calc(var(--column) / 2)"
                badge={kind.badge?.(entry.group.value)}
                onTap={() => kind.open(entry.group)}
              />
            </li>
          ))}
        </ul>
      )}
    </section>
  );
}
