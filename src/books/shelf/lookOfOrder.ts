import type { BookItemLook } from "../items/BookItemLook";

/** What a list is sorted by is shown with its books. */
export function lookOfOrder(sortKey: string): BookItemLook {
  return {
    showsTotalLength: sortKey.startsWith("page"),
    showsPurchaseDate: sortKey.startsWith("purchaseDate"),
    showsPurchasePrice: sortKey.startsWith("purchasePrice"),
  };
}
