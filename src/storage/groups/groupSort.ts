import type { SortOrder } from "../RepoQuery";

const ORDERS = {
  createdDesc: { field: "created_at", ascending: false },
  createdAsc: { field: "created_at", ascending: true },
  updatedDesc: { field: "updated_at", ascending: false },
  updatedAsc: { field: "updated_at", ascending: true },
  nameDesc: { field: "name", ascending: false },
  nameAsc: { field: "name", ascending: true },
} satisfies Record<string, SortOrder>;

/** The sort keys that the menus of collections and series offer, in their order. */
export const groupSortKeys = Object.keys(ORDERS) as readonly (keyof typeof ORDERS)[];

/** An unknown key leaves the order to the time when the groups were made. */
export function groupOrder(key: string): SortOrder {
  return Object.hasOwn(ORDERS, key) ? ORDERS[key as keyof typeof ORDERS] : { field: "", ascending: false };
}
