/*
 * Shows the books of one collection by filling in the shared books screen: the query, the tasks
 * for selected books, the menu and the drawing card are all tied to this collection. The record
 * given on opening is only handed to useRecord; what is drawn and queried comes from its answer.
 */
import type { CollectionModel } from "@/model/groups/CollectionModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { doneBookSortKeys } from "@/storage/books/BookSort";
import { translate } from "@/text/texts";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { WarningBanner } from "@/ui/rows/WarningBanner";
import { useRecord } from "@/ui/useRecord";
import { RandomDrawCard } from "../draw/RandomDrawCard";
import { groupMenu } from "../groups/groupMenu";
import { selectionTasks } from "../selection/selectionTasks";
import { BooksListScreen } from "../shelf/BooksListScreen";
import { collectionKind } from "./collectionKind";
import { removeFromCollectionTask } from "./collectionTasks";

declare module "@/ui/navigation/screens" {
  interface Screens {
    collection: { args: { collection: KeyedRecord<string, CollectionModel> } };
  }
}

/** The books of one collection. */
export default function CollectionPage({ collection: opened }: ScreenArgs<"collection">) {
  const collection = useRecord(collectionKind.repo, opened);
  const { key, value } = collection;
  return (
    <BooksListScreen
      list={{
        // The setting read here is the one named in `sort` on the next line. The two have to stay
        // the same, or an order the reader chooses would not reach the query.
        query: (settings) => ({ collectionKey: key, sortKey: settings.booksOnCollectionSortType }),
        sort: { keys: doneBookSortKeys, setting: "booksOnCollectionSortType" },
        options: collectionKind.options,
        addTarget: { collection },
        tasks: [removeFromCollectionTask(key), ...selectionTasks],
      }}
      title={value.name}
      menu={groupMenu(collectionKind, collection)}
      notice={
        <>
          {value.name === translate("collection.predefined.wishlist") && (
            <WarningBanner text={translate("collection.wishlistDeprecated")} />
          )}
          <RandomDrawCard collectionKey={key} />
        </>
      }
    />
  );
}
