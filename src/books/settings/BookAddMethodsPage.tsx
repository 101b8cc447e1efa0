/*
 * Lets the reader choose which ways of adding a book are offered. The titles and icons come from
 * addWays, which the add menu's module provides, so every id in BOOK_ADD_METHODS needs an entry
 * there. The choice is stored as the bookAddMethods setting.
 */
import { BOOK_ADD_METHODS } from "@/model/settings/settingsOptions";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { AddMethodsPage } from "@/ui/settings/AddMethodsPage";
import { storeSetting } from "@/ui/settings/storeSetting";
import { addWays } from "../add/showAddBookMenu";

declare module "@/ui/navigation/screens" {
  interface Screens {
    book_add_methods_setting: object;
  }
}

export default function BookAddMethodsPage() {
  return (
    <AddMethodsPage
      title={translate("bookSettings.addMethods.title")}
      subtitle={translate("bookSettings.addMethods.desc")}
      methods={BOOK_ADD_METHODS.map((id) => ({
        id,
        title: translate(addWays[id].title),
        icon: addWays[id].icon,
      }))}
      offered={useSettings().bookAddMethods}
      store={(methods) => storeSetting("bookAddMethods", methods)}
    />
  );
}
