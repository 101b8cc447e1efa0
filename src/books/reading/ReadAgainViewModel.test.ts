/*
 * Tests the rules of the form without a page: how the total reacts to a new unit, book form or
 * page count, and which lengths are refused. The first test is one chain, so an expected line
 * builds on the state that the line before it left behind.
 */
import { beforeEach, expect, test } from "vitest";
import { BookModel } from "@/model/BookModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import type { FieldsOf } from "@/model/mapFields";
import { register } from "@/state/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { memoryStorage } from "@/storage/memoryStorage";
import { ReadAgainViewModel } from "./ReadAgainViewModel";

// selectBookType reads the settings through the locator, so they must be registered before it is
// called.
beforeEach(async () => {
  const { settings } = await memoryStorage();
  register(SettingsBloc, () => new SettingsBloc(settings));
});

const readAgain = (fields: FieldsOf<BookModel>) =>
  new ReadAgainViewModel(new KeyedRecord("b", new BookModel("Emma", fields)));

test("the total follows the unit, and the unit the form of the book", () => {
  const form = readAgain({ totalPage: 320, realTotalPage: 320 });
  const after = (change: () => void) => {
    change();
    const { bookType, pageType, total } = form.state;
    return [bookType, pageType, total];
  };
  expect(after(() => form.selectPageType("PERCENT"))).toEqual(["paperBook", "PERCENT", 100]);
  // The 320 pages were kept in `realTotal` while the unit was percent.
  expect(after(() => form.selectPageType("PAGE"))).toEqual(["paperBook", "PAGE", 320]);
  expect(after(() => form.setTotalPages(300))).toEqual(["paperBook", "PAGE", 300]);
  expect(after(() => form.selectBookType("audioBook"))).toEqual(["audioBook", "PERCENT", 100]);
  expect(after(() => form.selectPageType("TIME"))).toEqual(["audioBook", "TIME", 0]);
  // The 300 set above has outlived both percent and time, and replaces the 320 of the stored book.
  expect(after(() => form.selectBookType("hardCover"))).toEqual(["hardCover", "PAGE", 300]);
});

// For TIME the 300 pages do not help: the total alone counts, and 59 is refused where 60 passes.
test.each([
  ["PAGE", 0, 0, "page.error.invalidTotalPage"],
  ["EPISODE", 0, 0, "page.error.invalidTotalEpisode"],
  ["TIME", 300, 59, "page.error.invalidTotalTime"],
  ["TIME", 0, 60, undefined],
  ["PERCENT", 0, 100, undefined],
] as const)("counted by %s, %i pages and a total of %i: %s", (pageType, realTotalPage, totalPage, error) => {
  const form = readAgain({ bookType: "audioBook", pageType, realTotalPage, totalPage });
  expect(form.errorKey).toBe(error);
});
