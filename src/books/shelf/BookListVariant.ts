import type { SettingsModel } from "@/model/settings/SettingsModel";
import type { SettingsValues } from "@/model/settings/settingsFields";
import type { BooksLayout } from "@/model/settings/settingsOptions";
import type { TextKey, TextKeyIn } from "@/text/textKeys";
import type { AddTarget } from "../add/AddTarget";
import type { BookItemLook } from "../items/BookItemLook";
import type { SelectionTask } from "../selection/selectionTasks";
import type { BookQuery } from "./BookQuery";

/** The settings that hold values of a type. */
type SettingOf<T> = {
  [K in keyof SettingsValues]: [T, SettingsValues[K]] extends [SettingsValues[K], T] ? K : never;
}[keyof SettingsValues];

type SwitchText = {
  [K in TextKey]: K extends `${infer Name}.desc` ? (`${Name}.title` extends TextKey ? Name : never) : never;
}[TextKey];

interface DisplaySwitch {
  setting: SettingOf<boolean>;
  /** Texts are found under it with ".title" and ".desc". */
  text: SwitchText;
}

/** What the reader can choose for a list, in the sheet behind its sliders. */
export interface DisplayOptions {
  title: TextKey;
  layout: SettingOf<BooksLayout>;
  switches?: readonly DisplaySwitch[];
}

/** What differs from one list of the shelf to the next. */
export interface BookListVariant {
  query: (settings: SettingsModel) => BookQuery;
  /** The orders that it offers, and where the chosen one is kept. */
  sort?: { keys: readonly TextKeyIn<"books.sort">[]; setting: SettingOf<string> };
  /** Without options it is a grid. */
  options?: DisplayOptions;
  look?: (settings: SettingsModel) => BookItemLook;
  /** Lets the reader add a book to the list, which is then put where the list takes its books from. */
  addTarget?: AddTarget;
  /** What can be done with selected books, where it is not all that there is. */
  tasks?: readonly SelectionTask[];
}
