/*
 * Lets the reader tick collections in a grid and hands the ticked keys back through onSave. The
 * ticks are a list of keys in this page's state, starting from those passed in; the grid gets them
 * as a Set, and both a tap and a newly added collection go through toggle. No tick leaves the page
 * before the save action runs, and without changes that action does not call onSave.
 */
import { useCallback, useMemo, useState } from "react";
import { isSameValue } from "@/model/isSameValue";
import { translate } from "@/text/texts";
import { useLeavingQuestion } from "@/ui/dialogs/useLeavingQuestion";
import { SearchField } from "@/ui/fields/SearchField";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { saveAction } from "@/ui/page/saveAction";
import { useSaveAndClose } from "@/ui/page/useSaveAndClose";
import { LoadFailedView } from "@/ui/placeholders/LoadFailedView";
import { useViewModel } from "@/ui/useViewModel";
import { GroupGrid } from "../groups/GroupGrid";
import { GroupList } from "../groups/GroupList";
import { addCollectionByName } from "./addCollectionByName";
import { collectionKind } from "./collectionKind";

declare module "@/ui/navigation/screens" {
  interface Screens {
    book_collection_select: {
      args: {
        /** The keys of collections. */
        ticked: readonly string[];
        /** Stores changed ones before the page closes. Answers `false` when they could not be stored. */
        onSave: (ticked: readonly string[]) => unknown;
      };
    };
  }
}

/** Lets the reader tick any number of collections. */
export default function CollectionSelectPage(args: ScreenArgs<"book_collection_select">) {
  const { ticked: initial, onSave } = args;
  const saveAndClose = useSaveAndClose();
  const [{ entries, status, turn }, collections] = useViewModel(() => new GroupList(collectionKind));
  const [ticked, setTicked] = useState(initial);
  const hasChanges = !isSameValue(ticked, initial);
  useLeavingQuestion(hasChanges);
  const selectedKeys = useMemo(() => new Set(ticked), [ticked]);
  const loadMore = useCallback(() => void collections.loadMore(), [collections]);

  // Works on the keys that React passes in, so quick taps build on each other and the callback can
  // stay the same. With 1 and 2 ticked, a tap on 1 leaves 2; another tap gives 2, 1, as a key
  // ticked anew goes to the end.
  const toggle = useCallback(
    ({ key }: { key: string }) =>
      setTicked((keys) => (keys.includes(key) ? keys.filter((each) => each !== key) : [...keys, key])),
    [],
  );
  const add = useCallback(async () => {
    // The collection is already stored when it comes back, so it stays even if the reader leaves
    // without saving; only its tick waits for the save.
    const added = await addCollectionByName();
    if (added) toggle(added);
  }, [toggle]);

  return (
    <AppScaffold
      title={translate("collection.select.title")}
      actions={[saveAction(() => saveAndClose(() => !hasChanges || onSave(ticked)))]}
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
