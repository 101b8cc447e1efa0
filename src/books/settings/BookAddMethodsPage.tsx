import { BOOK_ADD_METHODS, type BookAddMethod } from "@/model/settings/settingsOptions";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { SwitchTileList } from "@/ui/choices/SwitchTile";
import { showMessageDialog } from "@/ui/dialogs/dialogs";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { storeSetting } from "@/ui/settings/storeSetting";
import { addWays } from "../add/showAddBookMenu";

declare module "@/ui/navigation/screens" {
  interface Screens {
    book_add_methods_setting: object;
  }
}

/** Which ways the menu offers that adds a book. */
export default function BookAddMethodsPage() {
  const { bookAddMethods } = useSettings();

  async function toggle(method: BookAddMethod, isOn: boolean): Promise<boolean> {
    const chosen = BOOK_ADD_METHODS.filter((each) =>
      each === method ? isOn : bookAddMethods.includes(each),
    );
    if (chosen.length === 0) {
      showMessageDialog(translate("errorAtLeastOne"));
      return false;
    }
    return storeSetting("bookAddMethods", chosen);
  }

  return (
    <AppScaffold
      title={translate("bookSettings.addMethods.title")}
      subtitle={translate("bookSettings.addMethods.desc")}
    >
      <SwitchTileList
        entries={BOOK_ADD_METHODS.map((method) => ({
          title: translate(addWays[method].title),
          value: bookAddMethods.includes(method),
          onIcon: addWays[method].icon,
          offIcon: addWays[method].icon,
          onToggle: (isOn) => toggle(method, isOn),
        }))}
      />
    </AppScaffold>
  );
}
