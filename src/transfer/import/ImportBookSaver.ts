import { BookModel } from "@/model/books/BookModel";
import { CollectionModel } from "@/model/groups/CollectionModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { cleanSpaces } from "@/model/words";
import { locate } from "@/platform/locator";
import { BookRepo } from "@/storage/books/BookRepo";
import { CollectionRepo } from "@/storage/groups/CollectionRepo";
import { FindSeriesByNameUseCase } from "@/storage/groups/seriesUseCases";
import { equals, inList } from "@/storage/RecordFilter";
import type { ImportedBook } from "./ImportRow";

/** In one transaction: whoever leaves in the middle keeps whole ones. */
export const BOOKS_AT_ONCE = 500;

/** What happens to a book that is on the shelf already. */
export const duplicateImportOptions = ["keepExistingData", "overwrite"] as const;
export type DuplicateImportOption = (typeof duplicateImportOptions)[number];

/**
 * Puts imported books on the shelf, where each is found again by its title, authors and publisher. One for each import:
 * it reads the shelf once, and then knows its own books, too, since a file can hold a book twice.
 */
export class ImportBookSaver {
  private keys: Promise<Map<string, string>> | undefined;
  private readonly groupKeys = new Map<string, Promise<string>>();

  constructor(
    private readonly onDuplicate: DuplicateImportOption,
    private readonly books = locate(BookRepo),
    private readonly collections = locate(CollectionRepo),
    private readonly series = locate(FindSeriesByNameUseCase),
  ) {}

  /** Stores all of them, or none. Answers with the book of each, as it is on the shelf now. */
  async save(imported: readonly ImportedBook[]): Promise<KeyedRecord<string, BookModel>[]> {
    this.keys ??= this.readShelf();
    const keys = new Map(await this.keys);
    const newKeys = await this.books.newKeys(imported.length);
    const keyOf = imported.map((book, index) => {
      const mark = markOf(book.title, book.fields.authors, book.fields.publisher);
      const key = keys.get(mark) ?? newKeys[index]!;
      keys.set(mark, key);
      return key;
    });
    const shelf = await this.books.inTurn(() => this.store(imported, keyOf));
    this.keys = Promise.resolve(keys);
    return keyOf.map((key) => new KeyedRecord(key, shelf.get(key)!));
  }

  /** Answers with the books that the keys have now. */
  private async store(
    imported: readonly ImportedBook[],
    keyOf: readonly string[],
  ): Promise<Map<string, BookModel>> {
    const stored = await this.books.find({ filter: inList("_key", keyOf) });
    const shelf = new Map(stored.map(({ key, value }) => [key, value]));
    const changed = new Set<string>();
    for (const [index, book] of imported.entries()) {
      const key = keyOf[index]!;
      const present = shelf.get(key);
      if (present && this.onDuplicate === "keepExistingData") continue;
      const fields = { ...book.fields, ...(await this.groupsOf(book)) };
      shelf.set(key, present ? overwriteBook(present, fields) : new BookModel(book.title, fields));
      changed.add(key);
    }
    await this.books.putAll([...changed].map((key) => new KeyedRecord(key, shelf.get(key)!)));
    return shelf;
  }

  /** Of equal books, the one that was changed last counts. */
  private async readShelf(): Promise<Map<string, string>> {
    const books = await this.books.readFields("title", "authors", "publisher", "updated_at");
    books.sort((a, b) => (a.fields.updated_at ?? 0) - (b.fields.updated_at ?? 0));
    return new Map(
      books.map(({ key, fields }) => [markOf(fields.title, fields.authors, fields.publisher), key]),
    );
  }

  private async groupsOf({ collections = [], series }: ImportedBook): Promise<ImportedBook["fields"]> {
    const collectionKeys = collections.map((name) =>
      this.keyOfGroup(`collection ${name}`, () => this.findCollection(name)),
    );
    const seriesKey = series && this.keyOfGroup(`series ${series}`, () => this.series.findOrCreate(series));
    return { collectionKeys: await Promise.all(collectionKeys), seriesKey: await seriesKey };
  }

  /** Each is looked for once, and made when there is none. */
  private keyOfGroup(mark: string, find: () => Promise<{ key: string }>): Promise<string> {
    const key = this.groupKeys.get(mark) ?? find().then((group) => group.key);
    this.groupKeys.set(mark, key);
    return key;
  }

  private async findCollection(name: string): Promise<{ key: string }> {
    const [collection] = await this.collections.find({ filter: equals("name", name), limit: 1 });
    return collection ?? this.collections.addNew(new CollectionModel(name));
  }
}

function markOf(title: unknown, authors: unknown, publisher: unknown): string {
  const names = Array.isArray(authors) ? authors.toSorted() : [];
  return JSON.stringify([cleanSpaces(String(title ?? "")), names, cleanSpaces(String(publisher ?? ""))]);
}

/** Takes over what the file tells. What it says nothing about (a cover, a series, a description) stays. */
function overwriteBook(stored: BookModel, told: ImportedBook["fields"]): BookModel {
  const { createdAt, ...fields } = told;
  const isTold = (value: unknown) => (Array.isArray(value) ? value.length > 0 : Boolean(value));
  const taken = Object.fromEntries(Object.entries(fields).filter(([, value]) => isTold(value)));
  if (taken.reads) taken.curPage = fields.curPage ?? 0;
  return new BookModel(stored.title, { ...stored, ...taken, updatedAt: Date.now() });
}
