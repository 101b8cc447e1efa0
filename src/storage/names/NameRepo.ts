import { BookGroupEntry } from "@/model/BookGroupEntry";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { IntKeyRepo } from "../IntKeyRepo";
import type { LocalDbClient } from "../LocalDbClient";
import { equals } from "../RecordFilter";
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

/** Names that books carry, each with the keys of its books. All of it comes from the books and can be made anew. */
export class NameRepo extends IntKeyRepo<BookGroupEntry> {
  constructor(client: LocalDbClient, store: NameStore) {
    super(client, { table: tables[store], fromJson: BookGroupEntry.fromJson });
  }

  findByName(name: string): Promise<KeyedRecord<number, BookGroupEntry>[]> {
    return this.find({ filter: equals("name", name) });
  }

  findByBook(bookKey: string): Promise<KeyedRecord<number, BookGroupEntry>[]> {
    return this.find({ filter: equals("bids", bookKey, { anyInList: true }) });
  }
}

export class TagRepo extends NameRepo {
  constructor(client: LocalDbClient) {
    super(client, "tags");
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
