import type { KeyedRecord } from "../KeyedRecord";
import type { BookModel } from "./BookModel";

/** A stored book. */
export type BookEntry = KeyedRecord<string, BookModel>;
