import { faKeyboard } from "@fortawesome/free-regular-svg-icons";
import { faBarcode, faList, faMagnifyingGlass, type IconDefinition } from "@fortawesome/free-solid-svg-icons";
import type { BookAddMethod } from "@/model/settings/settingsOptions";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import type { TextKey } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { pushPage } from "@/ui/navigation/navigator";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import type { AddTarget } from "./AddTarget";

interface AddWay {
  /** The key of its text. */
  title: TextKey;
  icon: IconDefinition;
  start: (target: AddTarget) => Promise<unknown>;
}

/** How a new book comes into the app. The home page offers these ways; each comes along when it is taken. */
export const addWays: Record<BookAddMethod, AddWay> = {
  search: {
    title: "books.addMenu.search",
    icon: faMagnifyingGlass,
    start: (target) => pushPage("new_book_search", { target }),
  },
  barcode: {
    title: "books.addMenu.barcode",
    icon: faBarcode,
    start: async (target) => (await import("./scanBook")).scanBook(target),
  },
  input: {
    title: "books.addMenu.input",
    icon: faKeyboard,
    start: async (target) => (await import("./typeIn")).typeIn(target),
  },
};

const fromShelf: AddWay = {
  title: "books.addMenu.inMyBooks",
  icon: faList,
  start: async (target) => (await import("./pickFromShelf")).pickFromShelf(target),
};

/**
 * Every button that adds a book calls this. Asks how, unless there is only one way, and resolves when the reader is
 * back. Lists follow the stored books by themselves.
 */
export async function showAddBookMenu(target: AddTarget = {}): Promise<void> {
  const { bookAddMethods } = locate(SettingsBloc).settings;
  const ways = bookAddMethods.map((method) => addWays[method]).filter((way) => way !== undefined);
  if (Object.keys(target).length > 0) ways.unshift(fromShelf);
  const way =
    ways.length === 1
      ? ways[0]
      : await showListPickerSheet({
          title: translate("books.add"),
          options: ways.map((value) => ({ value, title: translate(value.title), icon: value.icon })),
        });
  await way?.start(target);
}
