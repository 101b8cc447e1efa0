import type { CollectionModel } from "@/model/groups/CollectionModel";
import type { SeriesModel } from "@/model/groups/SeriesModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { BookRepo } from "../books/BookRepo";
import type { BookSort } from "../books/BookSort";
import { combineFiltersAnd, inList, isSet, like, notEquals, type RecordFilter } from "../RecordFilter";
import { listElements } from "../StoreTable";
import type { SyncingRepo } from "../SyncingRepo";
import { CollectionRepo } from "./CollectionRepo";
import { groupOrder } from "./groupSort";
import { SeriesRepo } from "./SeriesRepo";

/** What a reader groups books in. */
export type GroupModel = CollectionModel | SeriesModel;

/** A group as lists show it. */
export interface GroupEntry<G extends GroupModel = GroupModel> {
  key: string;
  group: KeyedRecord<string, G>;
  bookCount: number;
  /** The `image` of its first books, three at most. */
  covers: readonly string[];
}

interface GroupQuery<G extends GroupModel> {
  /** Looked for in the names, letter case aside. */
  text?: string;
  /** One of `groupSortKeys`. */
  sortKey: string;
  bookSort: BookSort;
  /** The last one of the page before. */
  after?: GroupEntry<G>;
  limit?: number;
}

const COVERS = 3;

/** Groups with what their books make of them. */
export abstract class GroupsWithBooksUseCase<G extends GroupModel> {
  protected constructor(
    private readonly groups: SyncingRepo<G>,
    private readonly books: BookRepo,
    /** Where books name their groups, and what it holds when there is none. */
    private readonly field: "collection_keys" | "series_key",
    private readonly none: unknown,
  ) {}

  /** One look at all books costs less than one for each group. */
  async call({ text, sortKey, bookSort, after, limit }: GroupQuery<G>): Promise<GroupEntry<G>[]> {
    const page = { sort: groupOrder(sortKey), after: after?.group, limit };
    const groups = await this.groups.find({ filter: nameFilter(text), ...page });
    const booksOf = new Map(groups.map(({ key }) => [key, [] as string[]]));
    for (const [bookKey, groupKeys] of await this.books.readColumn(this.field, this.isGrouped(), bookSort)) {
      for (const groupKey of listElements(groupKeys)) booksOf.get(groupKey)?.push(bookKey);
    }
    const firstBooks = [...booksOf.values()].flatMap((bookKeys) => bookKeys.slice(0, COVERS));
    const images = new Map(await this.books.readColumn("image", inList("_key", firstBooks)));
    return groups.map((group) => {
      const bookKeys = booksOf.get(group.key)!;
      const covers = bookKeys.slice(0, COVERS).map((key) => String(images.get(key) ?? ""));
      return { key: group.key, group, bookCount: bookKeys.length, covers };
    });
  }

  count(text?: string): Promise<number> {
    return this.groups.count(nameFilter(text));
  }

  /** The books that are in any of the groups. */
  countBooks(): Promise<number> {
    return this.books.count(this.isGrouped());
  }

  private isGrouped(): RecordFilter {
    return combineFiltersAnd([isSet(this.field), notEquals(this.field, this.none)]);
  }
}

function nameFilter(text = ""): RecordFilter | undefined {
  return text === "" ? undefined : like("name", text);
}

export class CollectionsWithBooksUseCase extends GroupsWithBooksUseCase<CollectionModel> {
  constructor(collections = locate(CollectionRepo), books = locate(BookRepo)) {
    super(collections, books, "collection_keys", []);
  }
}

export class SeriesWithBooksUseCase extends GroupsWithBooksUseCase<SeriesModel> {
  constructor(series = locate(SeriesRepo), books = locate(BookRepo)) {
    super(series, books, "series_key", "");
  }
}
