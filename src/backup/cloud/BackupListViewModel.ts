import { logError } from "@/platform/log";
import { ViewModel } from "@/state/ViewModel";
import type { BackupFile, BackupStore } from "./BackupStore";

export interface BackupRowState {
  key: string;
  /** Null while it is still being made. */
  file: BackupFile | null;
  status: "adding" | "file" | "deleting" | "updating" | "gone";
  /** How much of a new one is there, in percent. */
  progress: number;
}

interface BackupListState {
  status: "loading" | "success" | "failure";
  rows: BackupRowState[];
  error: unknown;
}

/** How long a row takes to leave. */
const LEAVING_MS = 500;
const NEW = "new";

const rowOf = (file: BackupFile): BackupRowState => ({ key: file.id, file, status: "file", progress: 0 });

/** The backups in one account. What fails is thrown, with the rows as they were. */
export class BackupListViewModel extends ViewModel<BackupListState> {
  constructor(readonly store: BackupStore) {
    super({ status: "loading", rows: [], error: null });
  }

  override start(): void {
    void this.load();
  }

  async load(): Promise<void> {
    this.setState({ status: "loading" });
    try {
      await this.latest(
        "rows",
        () => this.store.list(),
        (files) => this.setState({ status: "success", rows: files.map(rowOf) }),
      );
    } catch (error) {
      logError("The backups can't be listed", error);
      this.setState({ status: "failure", error });
    }
  }

  /** Answers whether there is a new one; one at a time is made. */
  async add(): Promise<boolean> {
    if (this.state.rows[0]?.key === NEW) return false;
    this.setState({ rows: [{ key: NEW, file: null, status: "adding", progress: 0 }, ...this.state.rows] });
    try {
      await this.store.add("archives", (share) => {
        const progress = Math.floor(share * 100);
        if (progress !== this.state.rows[0]?.progress) this.changeRow(NEW, { progress });
      });
    } catch (error) {
      this.replaceRow(NEW, []);
      throw error;
    }
    try {
      const [newest] = await this.store.list("archives");
      this.replaceRow(NEW, newest ? [rowOf(newest)] : []);
    } catch {
      // The backup is there, so this is no failure of it.
      void this.load();
    }
    return true;
  }

  async delete({ key, file }: BackupRowState): Promise<void> {
    await this.whileShown(key, "deleting", () => this.store.delete(file!));
    this.changeRow(key, { status: "gone" });
    this.after(LEAVING_MS, () => this.replaceRow(key, []));
  }

  async rename({ key, file }: BackupRowState, name: string): Promise<void> {
    const renamed = await this.whileShown(key, "updating", () => this.store.rename(file!, name));
    this.replaceRow(key, [rowOf(renamed)]);
  }

  private async whileShown<T>(key: string, status: "deleting" | "updating", work: () => Promise<T>) {
    this.changeRow(key, { status });
    try {
      return await work();
    } catch (error) {
      this.changeRow(key, { status: "file" });
      throw error;
    }
  }

  private changeRow(key: string, change: Partial<BackupRowState>): void {
    this.setState({ rows: this.state.rows.map((row) => (row.key === key ? { ...row, ...change } : row)) });
  }

  private replaceRow(key: string, rows: BackupRowState[]): void {
    this.setState({ rows: this.state.rows.flatMap((row) => (row.key === key ? rows : [row])) });
  }
}
