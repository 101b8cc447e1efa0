import type { BookEntry } from "@/model/books/BookEntry";
import { BookModel } from "@/model/books/BookModel";
import { PurchaseModel } from "@/model/books/PurchaseModel";
import type { DeltaModel } from "@/model/sync/DeltaModel";
import { bookAddDelta, bookDeleteDelta, bookUpdateDelta } from "@/model/sync/deltaBuilders";
import type { SqlValue } from "@/platform/database";
import { EventStream } from "@/platform/EventStream";
import type { LocalDbClient } from "../LocalDbClient";
import { combineFiltersAnd, equals, notEquals, type RecordFilter, toDbFilter } from "../RecordFilter";
import type { RepoChangeEvent } from "../Repo";
import { orderOf, orderText } from "../RepoQuery";
import { SyncingRepo } from "../SyncingRepo";
import type { DeltaRepo } from "../sync/DeltaRepo";
import { type BookSort, bookOrder } from "./BookSort";
import { bookTable } from "./bookTable";

interface BookPage {
  filters?: readonly RecordFilter[];
  sort: BookSort;
  /** The last book of the page before. */
  after?: BookEntry;
  limit?: number;
}

export class BookRepo extends SyncingRepo<BookModel> {
  /**
   * Tells of readings that ended: "add" when one was just finished or given up, "update" when such a reading was
   * edited. Whoever ends a reading sends it, once the book is stored.
   */
  readonly readEndEvents = new EventStream<RepoChangeEvent<string, BookModel>>();

  constructor(client: LocalDbClient, deltas: DeltaRepo) {
    super(
      client,
      {
        table: bookTable,
        modelType: "book",
        fromJson: BookModel.fromJson,
        addDelta: bookAddDelta,
        updateDelta: bookUpdateDelta,
        deleteDelta: bookDeleteDelta,
      },
      deltas,
    );
  }

  findSorted({ filters = [], sort, after, limit }: BookPage): Promise<BookEntry[]> {
    return this.find({ filter: combineFiltersAnd(filters), sort: bookOrder(sort), after, limit });
  }

  /** One column of many books, with their keys: for what looks at thousands of them and opens none. */
  async readColumn(field: string, filter: RecordFilter, sort?: BookSort): Promise<[string, SqlValue][]> {
    const db = await this.client.database();
    const condition = toDbFilter(filter, bookTable)!;
    const order = orderOf({ sort: sort && bookOrder(sort) }, bookTable);
    const { column } = bookTable.filterColumn(field);
    const rows = await db.query(
      `select key, ${column} from books where ${condition.sql} order by ${orderText(order)}`,
      condition.params,
    );
    return rows as [string, SqlValue][];
  }

  /** Everything that was ever bought, by the book that was bought last. */
  async readPurchases(): Promise<PurchaseModel[]> {
    const db = await this.client.database();
    const rows = await db.query(
      `select key, value -> 'purchases' from books where is_purchased and json_valid(value) order by "by last_purchase_date" desc`,
    );
    const read = (purchases: string): PurchaseModel[] => JSON.parse(purchases).map(PurchaseModel.fromJson);
    return rows.flatMap(
      ([key, purchases]) => this.readOrReport(key as string, () => read(purchases as string)) ?? [],
    );
  }

  sendReadEnd(type: "add" | "update", record: BookEntry): void {
    this.readEndEvents.send({ type, record });
  }

  /** Whether another book shows the same picture, so that its file has to stay. Those in `gone` do not count. */
  async isCoverShared({ key, value }: BookEntry, gone: readonly BookEntry[] = []): Promise<boolean> {
    if (value.image === "") return false;
    const others = await this.count(
      combineFiltersAnd([equals("image", value.image), notEquals("_key", key)]),
    );
    return others > gone.filter((book) => book.value.image === value.image).length;
  }

  override close(): void {
    super.close();
    this.readEndEvents.close();
  }

  protected override async updateDelta(stored: BookEntry, book: BookModel): Promise<DeltaModel> {
    const isCoverShared = stored.value.image !== book.image && (await this.isCoverShared(stored));
    return bookUpdateDelta(stored.value, book, { isCoverShared });
  }

  protected override async deleteDelta(book: BookEntry, gone: readonly BookEntry[]): Promise<DeltaModel> {
    return bookDeleteDelta(book.value, { isCoverShared: await this.isCoverShared(book, gone) });
  }
}
