import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { pushPage } from "@/ui/navigation/navigator";
import type { AddTarget } from "./AddTarget";
import { type KnownOfBook, newBookFromSettings } from "./newBook";

/** Lets the reader type a new book in. */
export function typeIn(target: AddTarget, known?: KnownOfBook): Promise<unknown> {
  const book = newBookFromSettings(locate(SettingsBloc).settings, target, known);
  return pushPage("book_input_new", { book, isPurchase: target.isPurchase });
}
