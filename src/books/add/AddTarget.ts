import type { CollectionModel } from "@/model/CollectionModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import type { SeriesModel } from "@/model/SeriesModel";

/** Where a book is added to, besides the shelf; at most one of these. */
export interface AddTarget {
  collection?: KeyedRecord<string, CollectionModel>;
  series?: KeyedRecord<string, SeriesModel>;
  /** The book was bought. */
  isPurchase?: boolean;
  isWish?: boolean;
}
