import type { CollectionModel } from "@/model/groups/CollectionModel";
import type { SeriesModel } from "@/model/groups/SeriesModel";
import type { KeyedRecord } from "@/model/KeyedRecord";

/** Where a book is added to, besides the shelf; at most one of these. */
export interface AddTarget {
  collection?: KeyedRecord<string, CollectionModel>;
  series?: KeyedRecord<string, SeriesModel>;
  /** The book was bought. */
  isPurchase?: boolean;
  isWish?: boolean;
}
