/*
 * Shows the collections through the shared group list, with the number of collected books beside
 * it. As long as that count is null, no detail is passed, so the reader sees no false zero.
 */
import { bookCountText } from "@/text/bookCountText";
import { useViewModel } from "@/ui/useViewModel";
import { GroupListPage } from "../groups/GroupListPage";
import { CollectedBookCount } from "./CollectedBookCount";
import { collectionKind } from "./collectionKind";

declare module "@/ui/navigation/screens" {
  interface Screens {
    collection_list: object;
  }
}

export default function CollectionListPage() {
  const [{ bookCount }] = useViewModel(() => new CollectedBookCount());
  return (
    <GroupListPage
      kind={collectionKind}
      detail={bookCount === null ? undefined : `(${bookCountText(bookCount)})`}
    />
  );
}
