import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { bookSortOfKey } from "@/storage/books/BookSort";
import type { GroupModel } from "@/storage/groups/GroupsWithBooksUseCase";
import type { GroupKind } from "./GroupKind";

/** In which order the reader wants to see the groups, and the books of each. */
export function groupOrders<G extends GroupModel>({ sortSetting, bookSortSetting }: GroupKind<G>) {
  const { settings } = locate(SettingsBloc);
  return {
    sortKey: settings[sortSetting],
    bookSort: bookSortOfKey(settings[bookSortSetting], settings.isNameFirst),
  };
}
