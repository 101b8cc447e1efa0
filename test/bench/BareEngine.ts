import type { BookEntry } from "@/model/books/BookEntry";
import type { DeltaModel } from "@/model/sync/DeltaModel";
import { bookAddDelta } from "@/model/sync/deltaBuilders";
import { bookTable } from "@/storage/books/bookTable";
import type { StoreTable } from "@/storage/StoreTable";
import { outgoingDeltas } from "@/storage/sync/deltaTables";
import type { BareAnswer, BareTask } from "./bareWorker";

/** Runs statements in the engine alone, and tells the milliseconds that they took there. */
export class BareEngine {
  private readonly worker = new Worker(new URL("./bareWorker.ts", import.meta.url), { type: "module" });
  private readonly asked = new Map<number, (ms: number) => void>();
  private lastId = 0;

  constructor() {
    this.worker.onmessage = ({ data }: MessageEvent<BareAnswer>) => this.asked.get(data.id)!(data.ms);
  }

  run(
    database: string,
    sql: string,
    runs: unknown[][] = [[]],
    options: Pick<BareTask, "also" | "together" | "readRecords"> = {},
  ): Promise<number> {
    const id = this.lastId++;
    this.worker.postMessage({ id, database, sql, runs, ...options } satisfies BareTask);
    return new Promise((resolve) => this.asked.set(id, resolve));
  }

  /** A table as the app has it. */
  async makeTable(table: StoreTable, database = table.name): Promise<void> {
    const sqls = [table.createSql(), ...table.finishingSqls(), ...table.triggerSqls];
    for (const sql of sqls) await this.run(database, sql);
  }

  /** Fills an empty shelf with books, each together with the change that tells the reader's other devices of it. */
  async addBooks(books: readonly BookEntry[]): Promise<number> {
    await this.run("books", "delete from books");
    const changes = books.map(({ value }) => bookAddDelta(value));
    return this.putBooks(books, changes);
  }

  async putBooks(books: readonly BookEntry[], changes: readonly DeltaModel[]): Promise<number> {
    await this.run("books", `delete from ${outgoingDeltas.name}`);
    const rows = books.map(({ key, value }) => bookTable.putParams(key, value.toJson()));
    const changeRows = changes.map((change, index) =>
      outgoingDeltas.putParams(index + 1, change.toLocalJson()),
    );
    const also = { sql: outgoingDeltas.putSql, runs: changeRows };
    return this.run("books", bookTable.putSql, rows, { also, together: true });
  }
}
