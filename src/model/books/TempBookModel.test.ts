/*
 * Checks that a kept book survives the way through JSON text, and that a map lacking a usable part
 * throws instead of giving a half-filled record.
 */
import { expect, test } from "vitest";
import { KeyedRecord } from "../KeyedRecord";
import { BookModel } from "./BookModel";
import { TempBookModel } from "./TempBookModel";

test("a book kept aside comes back with its key; a damaged one is refused", () => {
  const book = new KeyedRecord("b1", new BookModel("Momo", { tags: "#time", tagCount: 1 }));
  const kept = { reason: "readDone", book, additionalInfo: { isNewlyDone: true } };
  const map = JSON.parse(JSON.stringify(TempBookModel.toJson(kept)));
  expect(TempBookModel.fromJson(map)).toEqual(kept);
  // Additional info is optional, unlike the parts damaged below: no book, a reason that is no
  // text, no value, no key.
  expect(TempBookModel.fromJson({ ...map, additionalInfo: undefined }).additionalInfo).toEqual({});

  const damaged = [
    {},
    { ...map, reason: 1 },
    { ...map, bookModel: { key: "b1" } },
    { ...map, bookModel: { value: {} } },
  ];
  for (const one of damaged) expect(() => TempBookModel.fromJson(one)).toThrow(TypeError);
});
