import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import type { BookFormState } from "./BookFormState";
import { BookFormViewModel } from "./BookFormViewModel";

test("only what a book can't do without is asked for", () => {
  const errors: [Partial<BookFormState>, string | undefined][] = [
    [{}, undefined],
    [{ title: " " }, "title"],
    [{ pages: 0 }, "pages"],
    [{ isSeries: true, seriesName: " ", seriesNumber: 1 }, "seriesName"],
    [{ isSeries: true, seriesName: "Austen", seriesNumber: -1 }, "seriesNumber"],
    [{ isSeries: true, seriesName: "Austen", seriesNumber: 0 }, undefined],
  ];
  for (const [change, field] of errors) {
    const form = new BookFormViewModel(new BookModel("Emma", { totalPage: 300 }), "b");
    form.change(change);
    expect(form.error?.field).toBe(field);
  }
  const nameless = new BookModel("", { totalPage: 300 });
  expect(new BookFormViewModel(nameless, null).error?.field).toBe("title");
  expect(new BookFormViewModel(nameless, "b").error).toBeUndefined();
});

test("a form has changes until they are taken back", () => {
  const form = new BookFormViewModel(new BookModel("Emma", { authors: ["Jane"] }), "b");
  form.change({ authors: ["Jane", ""] });
  expect(form.hasChanges).toBe(true);
  form.change({ authors: ["Jane"] });
  expect(form.hasChanges).toBe(false);
});
