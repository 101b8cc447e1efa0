import { expect, test } from "vitest";
import { BookSearchResult } from "@/model/books/BookSearchResult";
import { CollectionModel } from "@/model/groups/CollectionModel";
import { SeriesModel } from "@/model/groups/SeriesModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { SettingsModel } from "@/model/settings/SettingsModel";
import { bookFormOf } from "../form/BookFormState";
import { bookFormError } from "../form/bookFormError";
import { newBookFromSearchResult, newBookFromSettings } from "./newBook";

test("a found book is filled in; the length of one that plays is asked for", () => {
  const found = new BookSearchResult({
    title: "Emma",
    image: "small.jpg",
    page: 320,
    categories: ["Classic novels", " ", "Love"],
    publicationDate: { year: 1815, month: 12, day: 0 },
  });
  const settings = SettingsModel.defaults();
  const book = newBookFromSearchResult(settings, found);
  expect(book).toMatchObject({ totalPage: 320, image: "small.jpg", tags: "#Classicnovels #Love" });
  expect(book.publicationDate).toBe("1815/12");
  expect(bookFormError(bookFormOf(book))).toBeUndefined();

  Object.assign(settings, { defaultBookType: "audioBook", pageTypeForAudioBook: "TIME", autoTag: false });
  const audioBook = newBookFromSearchResult(settings, found);
  expect(audioBook).toMatchObject({ pageType: "TIME", totalPage: 0, realTotalPage: 320, tags: "" });
  expect(bookFormError(bookFormOf(audioBook))?.field).toBe("time");
});

test("a new book begins where it is added", () => {
  const settings = SettingsModel.defaults();
  const formFor = (target: Parameters<typeof newBookFromSettings>[1]) =>
    bookFormOf(newBookFromSettings(settings, target));
  expect(formFor({ isWish: true }).wishlist).toBe(true);
  expect(formFor({ collection: new KeyedRecord("c", new CollectionModel("Best")) }).collectionKeys).toEqual([
    "c",
  ]);
  // Its number in the series is up to the reader.
  const series = new KeyedRecord("s", new SeriesModel("Austen"));
  expect(formFor({ series })).toMatchObject({ isSeries: true, seriesName: "Austen", seriesNumber: -1 });
});
