import type { SettingsModel } from "@/model/settings/SettingsModel";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { updateSettingFromScreen } from "@/ui/settings/updateSettingFromScreen";
import type { BookFormState } from "./BookFormState";

type EntryList = "bookLanguageList" | "purchaseFromList" | "rentalFromList";

type Entered = Pick<BookFormState, "language"> & Partial<BookFormState>;

/** Keeps the language and the places that were entered, to offer them the next time. */
export async function rememberEntries({ language, purchases = [], rentals = [] }: Entered): Promise<void> {
  const placesIn = (log: readonly { from: string }[]) => log.map(({ from }) => from);
  await updateSettingFromScreen((settings) => {
    addEntries(settings, "bookLanguageList", [language]);
    addEntries(settings, "purchaseFromList", placesIn(purchases));
    addEntries(settings, "rentalFromList", placesIn(rentals));
  });
}

/** Adds what the list does not hold yet. */
export function addEntries(settings: SettingsModel, list: EntryList, texts: readonly string[]): void {
  const entries = texts.map((text) => text.trim()).filter((text) => text !== "");
  settings[list] = [...new Set([...settings[list], ...entries])];
}

/** The reader does not want to be offered it any more. That is stored with the next change of the settings. */
export function forgetEntry(list: EntryList, text: string): void {
  locate(SettingsBloc).change((settings) => {
    settings[list] = settings[list].filter((each) => each !== text);
  });
}
