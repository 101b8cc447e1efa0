import type { PurchaseModel } from "@/model/books/PurchaseModel";

const orders: Record<string, (a: PurchaseModel, b: PurchaseModel) => number> = {
  purchasedAtASC: (a, b) => a.purchasedAt - b.purchasedAt,
  purchasedAtDESC: (a, b) => b.purchasedAt - a.purchasedAt,
  createdAtASC: (a, b) => a.createdAt - b.createdAt,
  createdAtDESC: (a, b) => b.createdAt - a.createdAt,
};

export const purchaseSortKeys = Object.keys(orders);

/** For display alone: a book keeps its purchases as they were entered, since the last of them counts. */
export function sortPurchases(purchases: readonly PurchaseModel[], key: string): readonly PurchaseModel[] {
  return purchases.toSorted(orders[key]);
}
