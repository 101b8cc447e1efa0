import { readFileSync } from "node:fs";
import type { Page } from "playwright-core";
import { shown, tap } from "./screen";

/** Saves the library as a file, from the settings. */
export async function exportBooks(page: Page, format: string): Promise<{ name: string; content: Buffer }> {
  await tap(page, "Save as a file");
  await shown(page).getByRole("radio", { name: format }).click();
  const [file] = await Promise.all([page.waitForEvent("download"), tap(page, "Save as a file")]);
  await page.getByRole("button", { name: "You and your settings" }).waitFor();
  // The app takes the browser back, to where one step leads home. A test that goes elsewhere before that is led away from there.
  await page.waitForFunction(() => history.state?.depth === 1);
  return { name: file.suggestedFilename(), content: readFileSync(await file.path()) };
}
