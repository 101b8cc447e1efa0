import type { PurchaseModel } from "@/model/books/PurchaseModel";

const orders = {
  purchasedAtASC: (a, b) => a.purchasedAt - b.purchasedAt,
  purchasedAtDESC: (a, b) => b.purchasedAt - a.purchasedAt,
  createdAtASC: (a, b) => a.createdAt - b.createdAt,
  createdAtDESC: (a, b) => b.createdAt - a.createdAt,
} satisfies Record<string, (a: PurchaseModel, b: PurchaseModel) => number>;

type PurchaseOrder = keyof typeof orders;

export const purchaseSortKeys = Object.keys(orders) as readonly PurchaseOrder[];

/** For display alone: a book keeps its purchases as they were entered, since the last of them counts. */
export function sortPurchases(purchases: readonly PurchaseModel[], key: string): readonly PurchaseModel[] {
  return purchases.toSorted(orders[key as PurchaseOrder]);
}
