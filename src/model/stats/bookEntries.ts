import type { BookEntry } from "../books/BookEntry";
import type { PurchaseModel } from "../books/PurchaseModel";
import type { ReadRecordModel } from "../books/ReadRecordModel";
import type { RentalModel } from "../books/RentalModel";

/** A book with one of its readings. One that was read twice stands there twice. */
export interface BookReadEntry {
  book: BookEntry;
  read: ReadRecordModel;
  /** When the reading ended, or where entries are about its beginning, when it began. */
  time: number;
}

export interface YearPurchaseEntry {
  book: BookEntry;
  purchase: PurchaseModel;
}

export interface YearRentalEntry {
  book: BookEntry;
  rental: RentalModel;
}
