import { beforeEach, expect, test } from "vitest";
import { BookModel } from "@/model/BookModel";
import type { FieldsOf } from "@/model/mapFields";
import { register } from "@/state/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { memoryStorage } from "@/storage/memoryStorage";
import type { BookFormState } from "./BookFormState";
import { BookFormViewModel } from "./BookFormViewModel";
import { bookFormError } from "./bookFormError";

beforeEach(async () => {
  const { settings } = await memoryStorage();
  register(SettingsBloc, () => new SettingsBloc(settings));
});

const open = (fields: FieldsOf<BookModel> = {}) => new BookFormViewModel(new BookModel("Emma", fields), "b");

test("a book keeps its length through other units and editions", () => {
  const form = open({ totalPage: 300, realTotalPage: 300 });
  form.selectPageType("PERCENT");
  expect(form.state.total).toBe(100);
  form.setTotalPages(320);
  expect(form.state.total).toBe(100);
  form.selectPageType("PAGE");
  expect(form.state.total).toBe(320);
  form.selectBookType("eBook");
  expect(form.state).toMatchObject({ pageType: "PERCENT", total: 100 });

  const audioBook = open({ bookType: "audioBook", pageType: "TIME", totalPage: 7200, realTotalPage: 250 });
  audioBook.selectBookType("hardCover");
  expect(audioBook.state).toMatchObject({ pageType: "PAGE", total: 250 });
  audioBook.selectBookType("audioBook");
  audioBook.selectPageType("TIME");
  expect(audioBook.state.total).toBe(7200);
  expect(audioBook.hasChanges).toBe(false);
});

test("only what a book can't do without is asked for", () => {
  const errors: [Partial<BookFormState>, string | undefined][] = [
    [{}, undefined],
    [{ title: "" }, "title"],
    [{ realTotal: 0, total: 0 }, "total"],
    [{ realTotal: 0, total: 0, pageType: "EPISODE" }, "total"],
    [{ realTotal: 0, total: 100, pageType: "PERCENT" }, undefined],
    [{ realTotal: 0, total: 59, pageType: "TIME" }, "totalTime"],
    [{ realTotal: 0, total: 60, pageType: "TIME" }, undefined],
    [{ isSeries: true, seriesName: " ", seriesNumber: 1 }, "seriesName"],
    [{ isSeries: true, seriesName: "Austen", seriesNumber: -1 }, "seriesNumber"],
    [{ isSeries: true, seriesName: "Austen", seriesNumber: 0 }, undefined],
  ];
  const { state } = open({ totalPage: 300, realTotalPage: 300 });
  for (const [change, field] of errors) expect(bookFormError({ ...state, ...change })?.field).toBe(field);
});
