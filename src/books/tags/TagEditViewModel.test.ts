/*
 * Checks how typed text becomes tags, when the page has something to store, and which known tags
 * it offers. The first two tests use the view model alone, without `start()`; the last one starts
 * it on services in memory and waits for the stored tags.
 */
import { afterEach, expect, test, vi } from "vitest";
import { BookGroupEntry } from "@/model/groups/BookGroupEntry";
import { resetLocator } from "@/platform/locator";
import { memoryServices } from "@/storage/testing/memoryServices";
import { offeredTags, TagEditViewModel } from "./TagEditViewModel";

// Services are found through a shared locator, so it is reset to keep one test from seeing those
// of another.
afterEach(() => resetLocator());

/** Each text comes into the field at once; a single sign is a key. */
function enter(page: TagEditViewModel, ...texts: string[]) {
  // Reads `typed` afresh for every text, since the view model may have taken finished words out of
  // the field.
  for (const text of texts) page.type(page.state.typed + text);
  return page;
}

// In the first row the space ends "sea" and the comma ends "sand". In the second "#sea" repeats
// "sea", while "Sea" differs by its capital and stays.
test.each([
  { typed: [..."sea sand,"], chosen: ["#sea", "#sand"], field: "" },
  { typed: [..."sea #sea Sea "], chosen: ["#sea", "#Sea"], field: "" },
  { typed: [..."# ,sea"], chosen: [], field: "sea" },
  { typed: ["#one,two  three,"], chosen: ["#one", "#two", "#three"], field: "" },
  { typed: ["one two"], chosen: [], field: "one two" },
  { typed: [" one two "], chosen: [], field: "" },
])("typed $typed", ({ typed, chosen, field }) => {
  const { state } = enter(new TagEditViewModel(""), ...typed);
  expect([state.chosen, state.typed]).toEqual([chosen, field]);
});

test("the page gives the tags only when they differ, with the word that is still being typed", () => {
  const page = new TagEditViewModel("#sea #sand");
  // The first text repeats a chosen tag and a lone sign is no word, so nothing has changed yet.
  enter(page, "sea ", "#");
  expect(page.result()).toBeUndefined();
  // Removing and adding again moves the tag to the end, and the new order alone counts as a
  // change.
  page.remove("#sea");
  page.add("sea");
  expect(page.result()).toBe("#sand #sea");
  enter(page, "dry");
  expect(page.result()).toBe("#sand #sea #dry");
  page.add("");
  page.clear();
  // Empty, not undefined: having no tags left must still be stored.
  expect(page.result()).toBe("");
});

test("the reader's tags are offered by name, without the chosen ones", async () => {
  const { tags } = await memoryServices();
  const names = ["#winter", "#Écume", "#sea", "#seaside", "old"];
  await tags.addAll(names.map((name) => new BookGroupEntry(name, ["1", "2"])));
  const page = new TagEditViewModel("#sea");
  page.start();
  const offered = () => offeredTags(page.state).map(({ name }) => name);
  // Loading is asynchronous, hence the wait. The order goes by character codes: "É" comes after
  // "w", and "old" after all names with a sign.
  await vi.waitFor(() => expect(offered()).toEqual(["#seaside", "#winter", "#Écume", "old"]));

  enter(page, "SE");
  expect(offered()).toEqual(["#seaside"]);
  page.choose(offeredTags(page.state)[0]!);
  // This finds "old" only because choosing emptied the field; otherwise the text would be "SEold".
  enter(page, "old");
  page.choose(offeredTags(page.state)[0]!);
  expect(page.result()).toBe("#sea #seaside old");
  page.dispose();
});
