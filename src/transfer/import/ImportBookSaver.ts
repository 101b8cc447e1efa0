import { BookModel } from "@/model/books/BookModel";
import { CollectionModel } from "@/model/groups/CollectionModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { BookRepo } from "@/storage/books/BookRepo";
import { saveBooksWithNotes } from "@/storage/books/saveBooksWithNotes";
import { CollectionRepo } from "@/storage/groups/CollectionRepo";
import { FindSeriesByNameUseCase } from "@/storage/groups/seriesUseCases";
import { NoteRepo } from "@/storage/notes/NoteRepo";
import { equals, inList } from "@/storage/RecordFilter";
import type { ImportedBook } from "./ImportRow";
import { editionOf, ImportShelf, type TakenBooks } from "./ImportShelf";
import { overwriteBook } from "./overwriteBook";

/** In one transaction: whoever leaves in the middle keeps whole ones. */
export const BOOKS_AT_ONCE = 500;

/** What happens to a book that is on the shelf already. */
export const duplicateImportOptions = ["keepExistingData", "overwrite"] as const;
export type DuplicateImportOption = (typeof duplicateImportOptions)[number];

/**
 * Puts imported books on the shelf, where each is found again by its title, authors and publisher. One for each import:
 * a file can hold a book twice.
 */
export class ImportBookSaver {
  /** The books for which a row of the file has been taken. */
  private readonly taken: TakenBooks = new Map();
  private readonly groupKeys = new Map<string, Promise<string>>();

  constructor(
    private readonly onDuplicate: DuplicateImportOption,
    private readonly books = locate(BookRepo),
    private readonly notes = locate(NoteRepo),
    private readonly collections = locate(CollectionRepo),
    private readonly series = locate(FindSeriesByNameUseCase),
  ) {}

  /**
   * Stores all of them, or none, and tells the other devices of each. Answers with the book of each, as it is on the shelf
   * now.
   */
  async save(imported: readonly ImportedBook[]): Promise<KeyedRecord<string, BookModel>[]> {
    // Anew each time: other devices may have sent books meanwhile.
    const shelf = await ImportShelf.read(imported, this.books, this.taken);
    const newKeys = await this.books.newKeys(imported.length);
    const keyOf = imported.map((book, index) => shelf.take(book, newKeys[index]!));
    const stored = await this.notes.inTurn(() => this.books.inTurn(() => this.store(imported, keyOf)));
    for (const [index, key] of keyOf.entries()) this.taken.set(key, editionOf(imported[index]!));
    return keyOf.map((key) => new KeyedRecord(key, stored.get(key)!));
  }

  /** Answers with the books that the keys have now. */
  private async store(
    imported: readonly ImportedBook[],
    keyOf: readonly string[],
  ): Promise<Map<string, BookModel>> {
    const filter = inList("_key", keyOf);
    const before = new Map((await this.books.find({ filter })).map(({ key, value }) => [key, value]));
    const after = new Map(before);
    for (const [index, book] of imported.entries()) {
      const key = keyOf[index]!;
      const present = after.get(key);
      if (present && this.onDuplicate === "keepExistingData") continue;
      const fields = { ...book.fields, ...(await this.groupsOf(book)) };
      after.set(key, present ? overwriteBook(present, fields) : new BookModel(book.title, fields));
    }
    const changed = [...after].filter(([key, value]) => value !== before.get(key));
    const changes = changed.map(([key, value]) => ({
      record: new KeyedRecord(key, value),
      stored: before.get(key) ?? null,
    }));
    await saveBooksWithNotes(this.books, this.notes, changes);
    return after;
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
