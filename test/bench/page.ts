import { BookSearchResult } from "@/model/books/BookSearchResult";
import { DeltaModel } from "@/model/sync/DeltaModel";
import { AppTab } from "@/platform/AppTab";
import { locate, registerAll } from "@/platform/locator";
import { openPreferences } from "@/platform/preferences";
import { findOwnBooks } from "@/search/find/findOwnBooks";
import { MatchLocalBooksUseCase } from "@/search/find/MatchLocalBooksUseCase";
import { bookSortOfKey } from "@/storage/books/BookSort";
import { bookTable } from "@/storage/books/bookTable";
import { UpdateBookUseCase } from "@/storage/books/UpdateBookUseCase";
import { noteTable } from "@/storage/notes/noteTable";
import { openStorage } from "@/storage/openStorage";
import { greater } from "@/storage/RecordFilter";
import type { Repo, StoredRecord } from "@/storage/Repo";
import { toFinder } from "@/storage/RepoQuery";
import type { StoreTable } from "@/storage/StoreTable";
import { outgoingDeltas } from "@/storage/sync/deltaTables";
import { ApplyDownloadedDeltasUseCase } from "@/sync/ApplyDownloadedDeltasUseCase";
import { BOOKS_AT_ONCE, ImportBookSaver } from "@/transfer/import/ImportBookSaver";
import { ImportTable } from "@/transfer/import/ImportTable";
import { readCsv } from "@/transfer/import/readCsv";
import { readImportedBooks } from "@/transfer/import/readImportedBooks";
import { sample } from "@/transfer/import/sources/sample";
import { type SampleShelf, sampleShelf } from "../sample/sampleShelf";
import { BareEngine } from "./BareEngine";
import { bookLists, type List, noteLists, noteSearch } from "./lists";
import { fastest, timed } from "./timing";

/** Milliseconds in the app, and in the engine alone; for lists also by SQL on the JSON, without our columns. */
export interface Figure {
  name: string;
  app: number;
  bare: number;
  plain?: number;
}

const { databases } = AppTab.open();
const storage = openStorage(databases.open, await openPreferences(databases));
const { books, notes } = storage;
registerAll(storage);
const updateBook = locate(UpdateBookUseCase);
const byTitle = bookSortOfKey("titleASC");

const bare = new BareEngine();
let shelf: SampleShelf;
/** What a list on the screen holds on to. */
const shown: unknown[] = [];

const rowsOf = (table: StoreTable, records: { key: string; value: StoredRecord }[]) =>
  records.map(({ key, value }) => table.putParams(key, value.toJson()));

const parts = {
  async fill(): Promise<void> {
    shelf = sampleShelf({ books: 10_000, notes: 20_000, now: new Date(2026, 5, 1) });
    for (const table of [bookTable, noteTable]) {
      await bare.makeTable(table);
      await bare.run(table.name, `create table plain_${table.name} (key text primary key, value text)`);
    }
    await bare.makeTable(outgoingDeltas, "books");
    await books.putAll(shelf.books, { delta: null, notify: false });
    await bare.run("books", bookTable.putSql, rowsOf(bookTable, shelf.books), { together: true });
    await notes.putAll(shelf.notes, { delta: null, notify: false });
    await bare.run("notes", noteTable.putSql, rowsOf(noteTable, shelf.notes), { together: true });
    for (const [name, records] of Object.entries({ books: shelf.books, notes: shelf.notes })) {
      const rows = records.map(({ key, value }) => [key, JSON.stringify(value.toJson())]);
      await bare.run(name, `insert into plain_${name} values (?, ?)`, rows, { together: true });
    }
  },

  /** Comes last: it leaves the same books on both sides. */
  async saveAll(): Promise<Figure> {
    const rows = rowsOf(bookTable, shelf.books);
    const [app, alone] = await fastest(
      4,
      async () => {
        await books.clear({ delta: null, notify: false });
        return timed(() => books.putAll(shelf.books, { delta: null, notify: false }));
      },
      async () => {
        await bare.run("books", "delete from books");
        return bare.run("books", bookTable.putSql, rows, { together: true });
      },
    );
    return { name: "10,000 books saved in one batch", app: app!, bare: alone! };
  },

  /** A table of 10,000 rows. */
  async importTable(): Promise<Figure> {
    const rows = shelf.books.map(({ value: { title, authors, publisher, isbn, totalPage } }, index) =>
      [`${title} ${index}`, authors[0], publisher, isbn, totalPage, "Read", "2025/01/05", "2025/02/10", "4.5"]
        .map((cell) => `"${cell}"`)
        .join(),
    );
    const text = ["Title,Author,Publisher,ISBN,Pages,Status,Start,End,Rating", ...rows].join("\n");
    const meanings = {
      bookTypes: new Map(),
      statuses: new Map([["Read", "DONE"]] as const),
      dateFormat: "slash_yyyyMMdd",
    } as const;
    let imported: SampleShelf["books"] = [];
    const takeOver = async () => {
      imported = [];
      const table = new ImportTable(readCsv(text), sample.columns);
      const found = readImportedBooks(table, sample, meanings).books;
      const saver = new ImportBookSaver("overwrite");
      for (let next = 0; next < found.length; next += BOOKS_AT_ONCE)
        imported.push(...(await saver.save(found.slice(next, next + BOOKS_AT_ONCE))));
    };
    const [app, alone] = await fastest(
      3,
      async () => {
        await books.clear({ delta: null, notify: false });
        return timed(takeOver);
      },
      () => bare.addBooks(imported),
    );
    return { name: "10,000 books taken over from a table", app: app!, bare: alone! };
  },

  /** Another device has changed every book of the shelf. */
  async applyChanges(): Promise<Figure> {
    // Those of the books that were taken over wait to be sent, and would be repeated on top each time.
    await storage.deltas.clear();
    let turn = 0;
    const changes = () =>
      shelf.books.map(({ key }) => {
        const title = { old: "", new: `Changed ${++turn}` };
        const diff = { added: {}, deleted: {}, modified: { title } };
        const delta = new DeltaModel(diff, "update", { type: "book", modelKey: key, modelVersion: 20 });
        return Object.assign(delta, { did: "another device", uploadedAt: turn, createdAt: turn });
      });
    const [app, alone] = await fastest(
      3,
      async () => {
        await storage.deltas.putDownloadedAll(changes());
        return timed(() => locate(ApplyDownloadedDeltasUseCase).call());
      },
      () => {
        const all = changes();
        for (const [index, { value }] of shelf.books.entries())
          value.title = all[index]!.data.modified.title.new;
        return bare.putBooks(shelf.books, all);
      },
    );
    return { name: "10,000 books changed by another device", app: app!, bare: alone! };
  },

  async saveOne(): Promise<Figure> {
    const singles = shelf.books.filter(({ value }) => value.collectionKeys.length === 0 && !value.seriesKey);
    let turn = 0;
    const [app, alone] = await fastest(
      300,
      () => {
        const book = singles[turn++]!;
        book.value.curPage++;
        return timed(() => updateBook.call(book));
      },
      async () => {
        const { key, value } = singles[turn++]!;
        const change = {
          type: "book",
          model_key: key,
          created_at: turn,
          data: { modified: { cur_page: {} } },
        };
        const also = { sql: outgoingDeltas.putSql, runs: [outgoingDeltas.putParams(turn, change)] };
        const record = bookTable.putParams(key, value.toJson());
        return bare.run("books", bookTable.putSql, [record], { also, together: true });
      },
    );
    return { name: "one book saved with its change record", app: app!, bare: alone! };
  },

  listBooks: () => measureLists(books, bookTable, bookLists),
  listNotes: () => measureLists(notes, noteTable, noteLists),
  searchNotes: () => measureLists(notes, noteTable, [noteSearch]),

  /** The milliseconds of each page, from the first to the last. */
  async scroll(): Promise<number[]> {
    const pages: number[] = [];
    for (let pass = 0; pass < 5; pass++) {
      let after = (await books.findSorted({ sort: byTitle, limit: 1 }))[0];
      for (let page = 0; page < 99; page++) {
        const start = performance.now();
        after = (await books.findSorted({ sort: byTitle, after, limit: 100 })).at(-1);
        pages[page] = Math.min(pages[page] ?? Number.POSITIVE_INFINITY, performance.now() - start);
      }
    }
    return pages;
  },

  /** What a search for new books asks the shelf: its own matches for a word, and those of 40 results. */
  async search(): Promise<{ own: number; matched: number; firstPage: number }> {
    const sorted = (await books.findSorted({ sort: byTitle })).map(({ value }) => value.title);
    // Unlike the sample, no reader has a hundred books of one title.
    const titles = sorted
      .filter((title, i) => title !== sorted[i - 1] && title !== sorted[i + 1])
      .slice(0, 40);
    const results = () =>
      titles.map((title) => new BookSearchResult({ title, detailLinks: [`https://store/${title}`] }));
    const [own, matched, firstPage] = await fastest(
      10,
      () => timed(() => findOwnBooks("harbour")),
      () => timed(() => locate(MatchLocalBooksUseCase).call([], results())),
      () => timed(() => books.findSorted({ sort: byTitle, limit: 100 })),
    );
    return { own: own!, matched: matched!, firstPage: firstPage! };
  },

  async show(): Promise<void> {
    shown.push(await books.findSorted({ sort: byTitle, limit: 100 }));
  },

  async keepOnly(count: number): Promise<void> {
    const [last] = await books.find({ offset: count - 1, limit: 1 });
    await books.deleteWhere(greater("_key", last!.key));
  },
};

/** All lists together: which single one is the slowest is chance. */
async function measureLists<T extends StoredRecord>(
  repo: Repo<string, T>,
  table: StoreTable,
  lists: readonly List[],
): Promise<Figure> {
  const works = lists.flatMap(({ query }) => {
    const { sql, params } = toFinder(query, table);
    return [
      () => timed(() => repo.find(query)),
      () => bare.run(table.name, sql, [params!], { readRecords: true }),
    ];
  });
  const times = await fastest(15, ...works);
  const plain = await fastest(
    2,
    ...lists.map((list) => () => bare.run(table.name, list.plain, [[]], { readRecords: true })),
  );
  const sum = (all: number[]) => all.reduce((total, time) => total + time, 0);
  return {
    name:
      lists.length > 1 ? `first page of ${lists.length} lists of ${table.name}, together` : lists[0]!.name,
    app: sum(times.filter((_, index) => index % 2 === 0)),
    bare: sum(times.filter((_, index) => index % 2 === 1)),
    plain: sum(plain),
  };
}

declare global {
  /** What the measuring program reaches from outside the page. */
  var benchPage: typeof parts;
}

globalThis.benchPage = parts;
