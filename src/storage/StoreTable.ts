import { isSameValue } from "@/model/isSameValue";
import type { JsonMap } from "@/model/JsonMap";
import type { RecordKey } from "@/model/KeyedRecord";
import type { SqlStatement, SqlValue } from "@/platform/database";
import { textToSearch } from "@/text/textToSearch";

/** What columns hold for a record, which may lack any field. Nothing, or null, counts as missing. */
type Columns = Readonly<Record<string, (record: JsonMap) => unknown>>;

interface ListColumns {
  /** Conditions of lists. Every sorted index carries them: a shelf is found without opening its books. */
  filters?: Columns;
  /** Fields that are asked for by their value. Each has an index of its own. */
  lookups?: Columns;
  /** Conditions of small stores, and those that are seldom asked for: without an index. */
  others?: Columns;
  /** Orders of long lists. */
  sorts?: Columns;
  /** Orders of small stores, and those that are seldom asked for: without an index. */
  otherSorts?: Columns;
  /** Texts to search in, letter case aside. */
  texts?: Columns;
  /** The fields that a column is made of, where that takes long: a change of others leaves it as it is. */
  sources?: Readonly<Record<string, readonly string[]>>;
  /** Statements that make and fill what the database keeps beside the table, once that is full. */
  alongside?: readonly string[];
  /** What keeps it in step from then on. Made at every opening: no trigger lies in the file. */
  triggers?: readonly string[];
  /** Raise it when a column is computed in another way: the table is then filled anew from its records. */
  version?: number;
}

/** Stands for a missing value in an order, below all numbers and texts: nothing can be compared with null. */
export const MISSING = Number.NEGATIVE_INFINITY;
/** Stands around each element of a list, so that one is found in its text. */
const LIST_MARK = "\u001f";

/**
 * How a store lies in its database: the key, the record as JSON, and beside them what lists filter and sort by.
 * These columns are computed when a record is saved. SQL knows neither author names nor lower-case letters, and
 * reading a field out of the JSON of every record takes a hundred times longer than reading a column.
 */
export class StoreTable {
  /** Adds a record, or puts it in the place of the one with its key. `putParams` has the values. */
  readonly putSql: string;
  private readonly columns: {
    name: string;
    read: (record: JsonMap) => SqlValue;
    sources: readonly string[] | undefined;
  }[];
  private readonly values: Columns;
  private readonly orders: Columns;

  constructor(
    readonly name: string,
    readonly keys: "text" | "integer",
    private readonly lists: ListColumns = {},
  ) {
    this.values = { ...lists.filters, ...lists.lookups, ...lists.others };
    this.orders = { ...lists.sorts, ...lists.otherSorts };
    const columns = (fields: Columns, nameOf: (field: string) => string, convert: typeof toSqlValue) =>
      Object.entries(fields).map(([field, valueIn]) => ({
        name: nameOf(field),
        read: (record: JsonMap) => convert(valueIn(record)),
        sources: lists.sources?.[field],
      }));
    this.columns = [
      ...columns(this.values, quoted, toSqlValue),
      ...columns(this.orders, sortColumn, (value) => toSqlValue(value) ?? MISSING),
      ...columns(lists.texts ?? {}, textColumn, (value) => textToSearch(String(toSqlValue(value) ?? ""))),
    ];
    this.putSql = this.putSqlFor(name);
  }

  /** Of the way in which the columns are computed. */
  get version(): number {
    return this.lists.version ?? 1;
  }

  /** Differs whenever the stored table has to be made anew. */
  get layout(): string {
    return [this.createSql(), ...this.finishingSqls(), this.version].join("\n");
  }

  get triggerSqls(): readonly string[] {
    return this.lists.triggers ?? [];
  }

  createSql(name = this.name): string {
    const key = this.keys === "text" ? "text primary key not null" : "integer primary key autoincrement";
    const columns = this.columns.map((column) => `${column.name}, `).join("");
    return `create table ${quoted(name)} (key ${key}, ${columns}value text not null)`;
  }

  /** What a full table needs to be of use. */
  finishingSqls(): string[] {
    return [...this.indexSqls(), ...(this.lists.alongside ?? [])];
  }

  private indexSqls(): string[] {
    const { filters = {}, lookups = {}, sorts = {} } = this.lists;
    const indexes = [
      ...Object.keys(lookups).map((field) => [quoted(field)]),
      ...Object.keys(sorts).map((field) => [
        ...this.orderColumns(field),
        ...Object.keys(filters).map(quoted),
      ]),
    ];
    return indexes.map((columns) => {
      const name = quoted(`${this.name}: ${columns[0]!.replaceAll('"', "")}`);
      return `create index ${name} on ${quoted(this.name)} (${columns.join(", ")})`;
    });
  }

  putSqlFor(name: string): string {
    const columns = [...this.columns.map((column) => column.name), "value"];
    const changes = columns.map((column) => `${column} = excluded.${column}`);
    return `insert into ${quoted(name)} (key, ${columns.join(", ")}) values (?${", ?".repeat(columns.length)}) on conflict (key) do update set ${changes.join(", ")}`;
  }

  /** Takes the key last. */
  updateSql(): string {
    const changes = [...this.columns.map((column) => column.name), "value"].map((column) => `${column} = ?`);
    return `update ${quoted(this.name)} set ${changes.join(", ")} where key = ?`;
  }

  /** Writes only the columns that a change concerns, and so only their indexes. */
  changeStatement(key: RecordKey, before: JsonMap, record: JsonMap): SqlStatement {
    const changes = ["value = ?"];
    const params: SqlValue[] = [JSON.stringify(record)];
    for (const { name, read, sources } of this.columns) {
      if (sources?.every((field) => isSameValue(before[field], record[field]))) continue;
      const value = read(record);
      if (value === read(before)) continue;
      changes.push(`${name} = ?`);
      params.push(value);
    }
    return {
      sql: `update ${quoted(this.name)} set ${changes.join(", ")} where key = ?`,
      params: [...params, key],
    };
  }

  /** Without a key, the database gives the next one. */
  putParams(key: RecordKey | null, record: JsonMap): SqlValue[] {
    return [key, ...this.columns.map(({ read }) => read(record)), JSON.stringify(record)];
  }

  /** What a condition on a field compares, and what stands there for a missing value. */
  filterColumn(field: string): { column: string; missing: SqlValue } {
    if (field === "_key") return { column: "key", missing: null };
    if (field in this.values) return { column: quoted(field), missing: null };
    if (field in this.orders) return { column: sortColumn(field), missing: MISSING };
    throw new TypeError(`"${this.name}" has no column for "${field}"`);
  }

  /** What a search for a text looks into. */
  searchColumn(field: string): string {
    if (field in (this.lists.texts ?? {})) return textColumn(field);
    throw new TypeError(`"${this.name}" has no text to search for "${field}"`);
  }

  /** The order by a field: equal ones follow by the time when they were made, then by key. */
  orderColumns(field: string): string[] {
    if (field !== "" && !(field in this.orders)) {
      throw new TypeError(`"${this.name}" has no order by "${field}"`);
    }
    const sorted = [field, "created_at"].filter((name) => name in this.orders);
    return [...new Set(sorted.map(sortColumn)), "key"];
  }

  /** Where a record stands in an order. */
  place(order: readonly string[], key: RecordKey, record: JsonMap): SqlValue[] {
    return order.map((name) => this.columns.find((column) => column.name === name)?.read(record) ?? key);
  }
}

/** Columns that hold fields of the record as they are. */
export function fields(...names: string[]): Columns {
  return Object.fromEntries(names.map((name) => [name, (record: JsonMap) => record[name]]));
}

/** Truth values become 1 and 0, lists a text in which `listElement` finds an element. */
export function toSqlValue(value: unknown): SqlValue {
  if (value === undefined || value === null) return null;
  if (typeof value === "boolean") return Number(value);
  if (Array.isArray(value)) return LIST_MARK + value.map((element) => element + LIST_MARK).join("");
  // No field that lists compare is a map, but in a record that nobody can read.
  if (typeof value === "object") return null;
  return value as SqlValue;
}

export function listElement(value: unknown): string {
  return LIST_MARK + value + LIST_MARK;
}

/** What a column holds: the elements of a list, or the one value. */
export function listElements(value: SqlValue): string[] {
  return String(value ?? "")
    .split(LIST_MARK)
    .filter((element) => element !== "");
}

function quoted(name: string): string {
  return `"${name}"`;
}

function sortColumn(field: string): string {
  return quoted(`by ${field}`);
}

function textColumn(field: string): string {
  return quoted(`text of ${field}`);
}
