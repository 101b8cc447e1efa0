import type { Locator, Page } from "playwright-core";

type Name = string | RegExp;

/** The page or dialog that the reader can use. */
export const shown = (page: Page): Locator =>
  page.locator(":is(main, [role=main], [role=dialog]):not([inert])").last();

export const button = (page: Page, name: Name): Locator =>
  shown(page).getByRole("button", { name, exact: true });

export const field = (page: Page, name: Name): Locator => shown(page).getByRole("textbox", { name });

/** Taps the first button that has these words in its name. */
export const tap = (page: Page, name: Name): Promise<void> =>
  shown(page).getByRole("button", { name }).first().click();

export const goBack = (page: Page): Promise<void> => page.evaluate(() => history.back());

/** The same for the page that a test is on. */
export const screenOf = (page: () => Page) => ({
  shown: () => shown(page()),
  button: (name: Name) => button(page(), name),
  field: (name: Name) => field(page(), name),
  tap: (name: Name) => tap(page(), name),
  goBack: () => goBack(page()),
});
