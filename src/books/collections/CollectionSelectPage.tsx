import { useCallback, useMemo, useState } from "react";
import { isSameValue } from "@/model/isSameValue";
import { translate } from "@/text/texts";
import { confirmLeaving } from "@/ui/dialogs/confirmLeaving";
import { SearchField } from "@/ui/fields/SearchField";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { useBackGuard, usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { saveAction } from "@/ui/page/saveAction";
import { LoadFailedView } from "@/ui/placeholders/LoadFailedView";
import { useViewModel } from "@/ui/useViewModel";
import { GroupGrid } from "../groups/GroupGrid";
import { GroupList } from "../groups/GroupList";
import { addCollectionByName } from "./addCollectionByName";
import { collectionKind } from "./collectionKind";

declare module "@/ui/navigation/screens" {
  interface Screens {
    /** Takes and gives the keys of collections. Closes without a result when the reader left them as they were. */
    book_collection_select: {
      args: { ticked: readonly string[] };
      result: readonly string[];
    };
  }
}

/** Lets the reader tick any number of collections. */
export default function CollectionSelectPage({ ticked: initial }: ScreenArgs<"book_collection_select">) {
  const page = usePage<"book_collection_select">();
  const [{ entries, status, turn }, collections] = useViewModel(() => new GroupList(collectionKind));
  const [ticked, setTicked] = useState(initial);
  const hasChanges = !isSameValue(ticked, initial);
  useBackGuard(hasChanges ? confirmLeaving : undefined);
  const selectedKeys = useMemo(() => new Set(ticked), [ticked]);
  const loadMore = useCallback(() => void collections.loadMore(), [collections]);

  const toggle = useCallback(
    ({ key }: { key: string }) =>
      setTicked((keys) => (keys.includes(key) ? keys.filter((each) => each !== key) : [...keys, key])),
    [],
  );
  const add = useCallback(async () => {
    const added = await addCollectionByName();
    if (added) toggle(added);
  }, [toggle]);

  return (
    <AppScaffold
      title={translate("collection.select.title")}
      actions={[saveAction(() => page.close(hasChanges ? ticked : undefined))]}
      isWide
      gap={8}
    >
      <SearchField
        hint={translate("collection.search.hint")}
        enterKeyHint="done"
        onChange={collections.typed.type}
        onSubmit={collections.typed.find}
      />
      {turn > 0 && (
        <GroupGrid
          kind={collectionKind}
          groups={entries}
          onAdd={add}
          selectedKeys={selectedKeys}
          onTap={toggle}
          onNearEnd={loadMore}
          turn={turn}
        />
      )}
      {status === "failed" && <LoadFailedView onRetry={() => collections.reload()} />}
    </AppScaffold>
  );
}
