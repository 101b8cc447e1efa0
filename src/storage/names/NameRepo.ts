import { BookGroupEntry } from "@/model/groups/BookGroupEntry";
import { isSameValue } from "@/model/isSameValue";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { EventStream } from "@/platform/EventStream";
import { IntKeyRepo } from "../IntKeyRepo";
import type { LocalDbClient } from "../LocalDbClient";
import { combineFiltersOr, equals, inList } from "../RecordFilter";
import type { WriteOptions } from "../Repo";
import { fields, StoreTable } from "../StoreTable";

const NAME_STORES = ["tags", "authors", "translators", "illustrators", "narrators", "publishers"] as const;
type NameStore = (typeof NAME_STORES)[number];

const tables = Object.fromEntries(
  NAME_STORES.map((store) => [
    store,
    new StoreTable(store, "integer", {
      others: fields("bids"),
      otherSorts: fields("name", "bid_count"),
      texts: fields("name"),
    }),
  ]),
) as Record<NameStore, StoreTable>;

export const nameTables = Object.values(tables);

const FEW = 20;

/** Names that books carry, each with the keys of its books. All of it comes from the books and can be made anew. */
export class NameRepo extends IntKeyRepo<BookGroupEntry> {
  constructor(client: LocalDbClient, store: NameStore) {
    super(client, { table: tables[store], fromJson: BookGroupEntry.fromJson });
  }

  findByName(name: string): Promise<KeyedRecord<number, BookGroupEntry>[]> {
    return this.find({ filter: equals("name", name) });
  }

  /** The entries that have one of these books, and those of these names. */
  findConcerned(
    bookKeys: readonly string[],
    names: readonly string[],
  ): Promise<KeyedRecord<number, BookGroupEntry>[]> {
    // To look for each of many books takes longer than to read the list.
    if (bookKeys.length > FEW) return this.find();
    const hasBook = bookKeys.map((key) => equals("bids", key, { anyInList: true }));
    return this.find({ filter: combineFiltersOr([...hasBook, inList("name", names)]) });
  }

  /** Names that more than one entry has. */
  async repeatedNames(): Promise<string[]> {
    const db = await this.client.database();
    const { column } = this.table.filterColumn("name");
    const rows = await db.query(
      `select ${column} from "${this.table.name}" group by ${column} having count(*) > 1`,
    );
    return rows.flat() as string[];
  }

  /** Stores changed entries and new ones. One without a book leaves the list. */
  async store(
    changed: readonly KeyedRecord<number, BookGroupEntry>[],
    added: readonly BookGroupEntry[],
  ): Promise<void> {
    const isGone = ({ value }: KeyedRecord<number, BookGroupEntry>) => value.bidCount === 0;
    const statements = changed.map((record) =>
      isGone(record) ? this.deleteStatement(record.key) : this.updateStatement(record),
    );
    const changes = changed.map(
      (record) => ({ type: isGone(record) ? "delete" : "update", record }) as const,
    );
    if (changed.length > 0) await this.write(statements, changes);
    if (added.length > 0) await this.addAll(added);
  }
}

export class TagRepo extends NameRepo {
  /** Tells of tags that were renamed in all books, or taken off them: then they have no new name. */
  readonly renamed = new EventStream<{ from: string; to: string }>();

  constructor(client: LocalDbClient) {
    super(client, "tags");
  }

  /** Of several entries the first one stays, under the given name and with the books of all. */
  async merge(
    [first, ...others]: readonly KeyedRecord<number, BookGroupEntry>[],
    name: string,
    options?: WriteOptions,
  ): Promise<void> {
    if (!first) return;
    const bookKeys = new Set([first, ...others].flatMap(({ value }) => value.bids));
    const merged = new BookGroupEntry(name, [...bookKeys]);
    if (!isSameValue(merged, first.value)) await this.update(first.copyWith(merged), options);
    for (const record of others) await this.delete(record, options);
  }

  override close(): void {
    super.close();
    this.renamed.close();
  }
}

export class AuthorRepo extends NameRepo {
  constructor(client: LocalDbClient) {
    super(client, "authors");
  }
}

export class TranslatorRepo extends NameRepo {
  constructor(client: LocalDbClient) {
    super(client, "translators");
  }
}

export class IllustratorRepo extends NameRepo {
  constructor(client: LocalDbClient) {
    super(client, "illustrators");
  }
}

export class NarratorRepo extends NameRepo {
  constructor(client: LocalDbClient) {
    super(client, "narrators");
  }
}

export class PublisherRepo extends NameRepo {
  constructor(client: LocalDbClient) {
    super(client, "publishers");
  }
}
