import { isJsonMap, type JsonMap, readRequiredText } from "../JsonMap";
import { KeyedRecord } from "../KeyedRecord";
import type { BookEntry } from "./BookEntry";
import { BookModel } from "./BookModel";

/** A book whose change is being stored, kept aside so that the change is made again when the app ends before. */
export interface TempBookModel {
  /** What was being stored: "session", "readDone" or "giveUp". */
  reason: string;
  book: BookEntry;
  additionalInfo: JsonMap;
}

function fromJson(map: JsonMap): TempBookModel {
  const { bookModel, additionalInfo } = map;
  if (!isJsonMap(bookModel) || !isJsonMap(bookModel.value)) throw new TypeError("There is no book");
  return {
    reason: readRequiredText(map, "reason"),
    book: new KeyedRecord(readRequiredText(bookModel, "key"), BookModel.fromJson(bookModel.value)),
    additionalInfo: isJsonMap(additionalInfo) ? additionalInfo : {},
  };
}

function toJson({ reason, book, additionalInfo }: TempBookModel): JsonMap {
  return { reason, bookModel: { key: book.key, value: book.value.toJson() }, additionalInfo };
}

export const TempBookModel = { fromJson, toJson };
