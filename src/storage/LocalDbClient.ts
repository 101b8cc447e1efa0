import type { OpenDatabase, SqlDatabase } from "@/platform/database";
import { logError } from "@/platform/log";
import { prepareTables } from "./prepareTables";
import type { StoreTable } from "./StoreTable";

/** One of the app's databases. It opens when it is first asked for, and again after it was closed. */
export class LocalDbClient {
  private opened: Promise<SqlDatabase> | null = null;
  private closing: Promise<void> | null = null;

  constructor(
    private readonly openDatabase: OpenDatabase,
    /** Below the documents folder. */
    readonly path: string,
    readonly tables: readonly StoreTable[],
  ) {}

  async database(): Promise<SqlDatabase> {
    while (this.closing) await this.closing;
    this.opened ??= this.open();
    return this.opened;
  }

  /** Finishes the writes under way. Whoever asks for the database meanwhile gets it opened again afterwards. */
  close(): Promise<void> {
    this.closing ??= this.closeOpened().finally(() => {
      this.closing = null;
    });
    return this.closing;
  }

  private async open(): Promise<SqlDatabase> {
    try {
      const db = await this.openDatabase(this.path);
      await prepareTables(db, this.tables);
      return db;
    } catch (error) {
      this.opened = null;
      throw error;
    }
  }

  private async closeOpened(): Promise<void> {
    const { opened } = this;
    this.opened = null;
    try {
      await (await opened)?.close();
    } catch (error) {
      logError("LocalDbClient.close() error:", error);
    }
  }
}
