import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import type { FieldsOf } from "@/model/mapFields";
import { SettingsModel } from "@/model/settings/SettingsModel";
import { type BookLengthForm, lengthFields, lengthFormOf, withBookType } from "./BookLengthForm";
import { lengthError } from "./bookFormError";

const settings = SettingsModel.defaults();
const formOf = (fields: FieldsOf<BookModel>) => lengthFormOf(new BookModel("Emma", fields));
const lengthOf = (form: BookLengthForm) => {
  const { pageType, totalPage, realTotalPage } = lengthFields(form);
  return [pageType, totalPage, realTotalPage];
};

test("a book keeps its length through other units and editions", () => {
  let form = formOf({ totalPage: 300, realTotalPage: 300 });
  form = { ...form, pageType: "PERCENT", pages: 320 };
  expect(lengthOf(form)).toEqual(["PERCENT", 100, 320]);
  form = { ...form, pageType: "PAGE" };
  expect(lengthOf(form)).toEqual(["PAGE", 320, 320]);
  expect(withBookType(form, "paperBook", settings)).toBe(form);
  form = withBookType(form, "audioBook", settings);
  expect(lengthOf(form)).toEqual(["PERCENT", 100, 320]);
  form = { ...form, pageType: "TIME", time: 7200 };
  expect(lengthOf(form)).toEqual(["TIME", 7200, 320]);
  form = withBookType(form, "hardCover", settings);
  expect(lengthOf(form)).toEqual(["PAGE", 320, 320]);
  form = withBookType(form, "eBook", { ...settings, pageTypeForEBook: "EPISODE" } as SettingsModel);
  expect(lengthOf(form)).toEqual(["EPISODE", 320, 320]);
  expect(lengthOf({ ...form, pageType: "TIME" })).toEqual(["TIME", 7200, 320]);
});

test.each<[string, FieldsOf<BookModel>, unknown[]]>([
  ["an audio book", { bookType: "audioBook", pageType: "TIME", totalPage: 7200 }, ["TIME", 7200, 0]],
  ["a part of a hundred", { pageType: "PERCENT", totalPage: 300, realTotalPage: 300 }, ["PERCENT", 100, 300]],
  ["a paper book that plays", { pageType: "TIME", totalPage: 7200, realTotalPage: 250 }, ["PAGE", 250, 250]],
  ["pages that were never counted twice", { totalPage: 300 }, ["PAGE", 300, 300]],
])("the length of %s can be edited", (_, fields, expected) => {
  expect(lengthOf(formOf(fields))).toEqual(expected);
});

test.each<[Partial<BookLengthForm>, string | undefined]>([
  [{ pageType: "PAGE", pages: 0, time: 60 }, "page.error.invalidTotalPage"],
  [{ pageType: "EPISODE", pages: 0 }, "page.error.invalidTotalEpisode"],
  [{ pageType: "TIME", pages: 300, time: 59 }, "page.error.invalidTotalTime"],
  [{ pageType: "TIME", pages: 0, time: 60 }, undefined],
  [{ pageType: "PERCENT", pages: 0 }, undefined],
  [{ pageType: "PAGE", pages: 1 }, undefined],
])("%j asks for %s", (change, error) => {
  const form = { ...formOf({}), ...change };
  expect(lengthError(form)?.text).toBe(error);
  expect(lengthError(form, form)).toBeUndefined();
});
