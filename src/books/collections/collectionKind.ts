/*
 * Describes collections to the code that all kinds of groups share: where they are stored, which
 * use cases change them, which settings hold their order and which pages show them. The shared
 * pages take this object as their kind.
 */
import type { CollectionModel } from "@/model/groups/CollectionModel";
import { CollectionRepo } from "@/storage/groups/CollectionRepo";
import { DeleteCollectionUseCase, UpdateCollectionUseCase } from "@/storage/groups/collectionUseCases";
import { CollectionsWithBooksUseCase } from "@/storage/groups/GroupsWithBooksUseCase";
import { pushPage } from "@/ui/navigation/navigator";
import type { GroupKind } from "../groups/GroupKind";
import { addCollectionByName } from "./addCollectionByName";

export const collectionKind: GroupKind<CollectionModel> = {
  name: "collection",
  renameText: "collection.edit.title",
  repo: CollectionRepo,
  withBooks: CollectionsWithBooksUseCase,
  update: UpdateCollectionUseCase,
  delete: DeleteCollectionUseCase,
  sortSetting: "collectionSortType",
  bookSortSetting: "booksOnCollectionSortType",
  options: { title: "collection.setting.title", layout: "collectionBooksLayout" },
  listPage: "collection_list",
  searchPage: "collection_search",
  // Hands over the whole record, as the page wants the name and the key from its first drawing on.
  open: (collection) => pushPage("collection", { collection }),
  add: addCollectionByName,
};
