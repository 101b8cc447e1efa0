import type { SqlValue } from "@/platform/database";
import { textToSearch } from "@/text/textToSearch";
import { listElement, MISSING, type StoreTable, toSqlValue } from "./StoreTable";

interface SqlCondition {
  sql: string;
  params: SqlValue[];
}

/** How a condition compares, each with its sign. */
const SIGNS = {
  equals: "=",
  not_equals: "!=",
  in_list: "IN",
  less_than: "<",
  less_than_or_equals: "<=",
  greater_than: ">",
  greater_than_or_equals: ">=",
  like: "LIKE",
} as const;

type FilterOperator = keyof typeof SIGNS;

/** A condition on one field of a stored record. Which fields a store can compare is told by its `StoreTable`. */
interface FieldFilter {
  field: string;
  operator: FilterOperator;
  value: unknown;
  /** The field holds a list, of which one element is enough, or may not be there. */
  anyInList?: boolean;
}

interface CompositeFilter {
  parts: readonly RecordFilter[];
  joinedBy: "AND" | "OR";
}

/** The key is among those that a query of the same database gives. */
interface KeyFilter {
  keysFrom: SqlCondition;
}

export type RecordFilter = FieldFilter | CompositeFilter | KeyFilter;

/** A missing field equals null. */
export function equals(field: string, value: unknown, { anyInList = false } = {}): FieldFilter {
  return { field, operator: "equals", value, anyInList };
}

export function notEquals(field: string, value: unknown, { anyInList = false } = {}): FieldFilter {
  return { field, operator: "not_equals", value, anyInList };
}

export const isNull = (field: string) => equals(field, null);
export const isSet = (field: string) => notEquals(field, null);

export function inList(field: string, values: readonly unknown[]): FieldFilter {
  return { field, operator: "in_list", value: values };
}

/** Like all ranges, it never holds for a missing field. */
export function less(field: string, value: number | string, { orEqual = false } = {}): FieldFilter {
  return { field, operator: orEqual ? "less_than_or_equals" : "less_than", value };
}

export function greater(field: string, value: number | string, { orEqual = false } = {}): FieldFilter {
  return { field, operator: orEqual ? "greater_than_or_equals" : "greater_than", value };
}

/** The field, or an element of its list, contains the text, letter case aside. */
export function like(field: string, text: string): FieldFilter {
  return { field, operator: "like", value: text };
}

/** All of them hold. Without any, every record passes. */
export function combineFiltersAnd(filters: readonly RecordFilter[]): RecordFilter {
  return filters.length === 1 ? filters[0]! : { parts: filters, joinedBy: "AND" };
}

/** At least one of them holds. Without any, every record passes. */
export function combineFiltersOr(filters: readonly RecordFilter[]): RecordFilter {
  return filters.length === 1 ? filters[0]! : { parts: filters, joinedBy: "OR" };
}

/** The condition as the database reads it, or nothing when every record passes. */
export function toDbFilter(filter: RecordFilter | undefined, table: StoreTable): SqlCondition | null {
  if (!filter) return null;
  if ("parts" in filter)
    return joinConditions(
      filter.parts.map((part) => toDbFilter(part, table)),
      filter.joinedBy,
    );

  if ("keysFrom" in filter) {
    return { sql: `key in (${filter.keysFrom.sql})`, params: filter.keysFrom.params };
  }

  const { field, operator, value, anyInList } = filter;
  if (operator === "like") {
    return { sql: `instr(${table.searchColumn(field)}, ?)`, params: [textToSearch(String(value))] };
  }
  const { column, missing } = table.filterColumn(field);
  const compared = toSqlValue(value) ?? missing;
  if (anyInList) {
    const sql = `instr(${column}, ?)`;
    const isWanted = operator !== "not_equals";
    return { sql: isWanted ? sql : `not ifnull(${sql}, 0)`, params: [listElement(value)] };
  }
  switch (operator) {
    case "equals":
      return { sql: `${column} is ?`, params: [compared] };
    case "not_equals":
      return { sql: `${column} is not ?`, params: [compared] };
    case "in_list":
      return { sql: `${column} in (select value from json_each(?))`, params: [JSON.stringify(value)] };
    case "less_than":
    case "less_than_or_equals":
      return { sql: `(${column} ${SIGNS[operator]} ? and ${column} > ?)`, params: [compared, MISSING] };
    default:
      return { sql: `${column} ${SIGNS[operator]} ?`, params: [compared] };
  }
}

export function joinConditions(
  conditions: readonly (SqlCondition | null)[],
  joinedBy: "AND" | "OR" = "AND",
): SqlCondition | null {
  const real = conditions.filter((condition) => condition !== null);
  if (real.length === 0) return null;
  return {
    sql: `(${real.map(({ sql }) => sql).join(` ${joinedBy} `)})`,
    params: real.flatMap(({ params }) => params),
  };
}

/** For log lines. */
export function filterText(filter: RecordFilter): string {
  if ("parts" in filter) return `( ${filter.parts.map(filterText).join(` ${filter.joinedBy} `)} )`;
  if ("keysFrom" in filter) return `_key IN ( ${filter.keysFrom.sql} ) ${filter.keysFrom.params}`;
  const { field, operator, value, anyInList = false } = filter;
  const more = operator === "equals" || operator === "like" ? ` (anyInList: ${anyInList})` : "";
  return `${field} ${SIGNS[operator]} ${value}${more}`;
}
