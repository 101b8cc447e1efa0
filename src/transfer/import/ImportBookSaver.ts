import { BookModel } from "@/model/books/BookModel";
import { CollectionModel } from "@/model/groups/CollectionModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { cleanSpaces } from "@/model/words";
import { locate } from "@/platform/locator";
import { BookRepo } from "@/storage/books/BookRepo";
import { CollectionRepo } from "@/storage/groups/CollectionRepo";
import { AddCollectionUseCase } from "@/storage/groups/collectionUseCases";
import { inList } from "@/storage/RecordFilter";
import type { ImportedBook } from "./ImportRow";

/** What happens to a book that is on the shelf already. */
export const duplicateImportOptions = ["keepExistingData", "overwrite"] as const;
export type DuplicateImportOption = (typeof duplicateImportOptions)[number];

/**
 * Puts imported books on the shelf, where each is found again by its title, authors and publisher. One for each import:
 * it reads the shelf once, and then knows its own books, too, since a file can hold a book twice.
 */
export class ImportBookSaver {
  private keys: Promise<Map<string, string>> | undefined;
  private collectionKeys: Promise<Map<string, string>> | undefined;

  constructor(
    private readonly onDuplicate: DuplicateImportOption,
    private readonly books = locate(BookRepo),
    private readonly collections = locate(CollectionRepo),
    private readonly addCollection = locate(AddCollectionUseCase),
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
    const stored = await this.books.find({ filter: inList("_key", keyOf) });
    const shelf = new Map(stored.map(({ key, value }) => [key, value]));
    const changed = new Set<string>();
    for (const [index, book] of imported.entries()) {
      const key = keyOf[index]!;
      const present = shelf.get(key);
      if (present && this.onDuplicate === "keepExistingData") continue;
      const collectionKeys = await this.keysOfCollections(book.collections);
      const fields = { ...book.fields, ...(collectionKeys && { collectionKeys }) };
      shelf.set(key, present ? overwriteBook(present, fields) : new BookModel(book.title, fields));
      changed.add(key);
    }
    await this.books.putAll([...changed].map((key) => new KeyedRecord(key, shelf.get(key)!)));
    this.keys = Promise.resolve(keys);
    return keyOf.map((key) => new KeyedRecord(key, shelf.get(key)!));
  }

  /** Of equal books, the one that was changed last counts. */
  private async readShelf(): Promise<Map<string, string>> {
    const books = await this.books.readFields("title", "authors", "publisher", "updated_at");
    books.sort((a, b) => (a.fields.updated_at ?? 0) - (b.fields.updated_at ?? 0));
    return new Map(
      books.map(({ key, fields }) => [markOf(fields.title, fields.authors, fields.publisher), key]),
    );
  }

  private async keysOfCollections(names: readonly string[] = []): Promise<string[] | undefined> {
    if (names.length === 0) return undefined;
    this.collectionKeys ??= this.collections
      .find({ sort: { field: "updated_at", ascending: true } })
      .then((found) => new Map(found.map(({ key, value }) => [value.name, key])));
    const known = await this.collectionKeys;
    for (const name of names) {
      if (!known.has(name)) known.set(name, (await this.addCollection.call(new CollectionModel(name))).key);
    }
    return names.map((name) => known.get(name)!);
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
