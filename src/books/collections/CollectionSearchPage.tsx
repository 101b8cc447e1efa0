/*
 * Searches the collections with the shared group search page, which is told only the kind.
 */
import { GroupSearchPage } from "../groups/GroupSearchPage";
import { collectionKind } from "./collectionKind";

declare module "@/ui/navigation/screens" {
  interface Screens {
    collection_search: object;
  }
}

export default function CollectionSearchPage() {
  return <GroupSearchPage kind={collectionKind} />;
}
