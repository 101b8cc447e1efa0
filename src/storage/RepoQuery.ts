import type { KeyedRecord, RecordKey } from "@/model/KeyedRecord";
import type { SqlStatement, SqlValue } from "@/platform/database";
import { filterText, joinConditions, type RecordFilter, toDbFilter } from "./RecordFilter";
import type { StoreTable } from "./StoreTable";

/** Records with the same value follow by the time when they were made, then by key, in the same direction. */
export interface SortOrder {
  field: string;
  ascending: boolean;
}

export interface RepoQuery<K extends RecordKey = RecordKey, T = unknown> {
  filter?: RecordFilter;
  /** Without one, the records come by key. */
  sort?: SortOrder;
  /** The last record of the page before: the result begins with what follows it in the order. */
  after?: KeyedRecord<K, T>;
  offset?: number;
  limit?: number;
}

/** The order of a query as the database knows it. */
export interface Order {
  columns: string[];
  ascending: boolean;
}

export function orderOf({ sort }: RepoQuery, table: StoreTable): Order {
  return { columns: sort ? table.orderColumns(sort.field) : ["key"], ascending: sort?.ascending ?? true };
}

export function orderText({ columns, ascending }: Order): string {
  return columns.map((column) => (ascending ? column : `${column} desc`)).join(", ");
}

/**
 * Reads key, record and place in the order. A page begins behind a place: that costs the same on every page,
 * and nothing is lost or repeated where many records have the same value.
 */
export function toFinder(query: RepoQuery, table: StoreTable, place?: readonly SqlValue[]): SqlStatement {
  const order = orderOf(query, table);
  const { columns, ascending } = order;
  const behind = place && {
    sql: `(${columns.join(", ")}) ${ascending ? ">" : "<"} (${columns.map(() => "?").join(", ")})`,
    params: [...place],
  };
  const condition = joinConditions([toDbFilter(query.filter, table), behind ?? null]);
  return {
    sql: `select key, value, ${columns.join(", ")} from "${table.name}"${condition ? ` where ${condition.sql}` : ""} order by ${orderText(order)} limit ? offset ?`,
    params: [...(condition?.params ?? []), query.limit ?? -1, query.offset ?? 0],
  };
}

/** For log lines. */
export function queryText({ filter, limit, sort }: RepoQuery): string {
  const where = filter ? `where: ${filterText(filter)}, ` : "";
  const most = limit === undefined ? "" : `limit: ${limit}, `;
  const order = sort ? `order by: [${sort.field} ${sort.ascending ? "ASC" : "DESC"}], ` : "";
  return `{${where}${most}${order}}`;
}
