import type { SortOrder } from "../RepoQuery";

const ORDERS: Readonly<Record<string, SortOrder>> = {
  createdDesc: { field: "created_at", ascending: false },
  createdAsc: { field: "created_at", ascending: true },
  updatedDesc: { field: "updated_at", ascending: false },
  updatedAsc: { field: "updated_at", ascending: true },
  nameDesc: { field: "name", ascending: false },
  nameAsc: { field: "name", ascending: true },
};

/** The sort keys that the menus of collections and series offer, in their order. */
export const groupSortKeys: readonly string[] = Object.keys(ORDERS);

/** An unknown key leaves the order to the time when the groups were made. */
export function groupOrder(key: string): SortOrder {
  return Object.hasOwn(ORDERS, key) ? ORDERS[key]! : { field: "", ascending: false };
}
