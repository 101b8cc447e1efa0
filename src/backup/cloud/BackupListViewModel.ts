import { logError } from "@/platform/log";
import { ViewModel } from "@/state/ViewModel";
import { BackupException } from "./BackupException";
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

/** Another device may have deleted it, or the reader himself, in his account. */
const isGone = (error: unknown) =>
  error instanceof BackupException ? error.code === "404" : (error as Error).name === "NotFoundError";

const rowOf = (file: BackupFile): BackupRowState => ({ key: file.id, file, status: "file", progress: 0 });

/** The backups in one account. What fails is thrown, with the rows as they were, but for a backup that is gone. */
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
    try {
      await this.whileShown(key, "deleting", () => this.store.delete(file!));
      this.removeRow(key);
    } catch (error) {
      if (!isGone(error)) throw error;
    }
  }

  download({ key, file }: BackupRowState): Promise<Blob> {
    return this.whileShown(key, "file", () => this.store.download(file!));
  }

  async rename({ key, file }: BackupRowState, name: string): Promise<void> {
    const renamed = await this.whileShown(key, "updating", () => this.store.rename(file!, name));
    this.replaceRow(key, [rowOf(renamed)]);
  }

  private async whileShown<T>(key: string, status: BackupRowState["status"], work: () => Promise<T>) {
    this.changeRow(key, { status });
    try {
      return await work();
    } catch (error) {
      if (isGone(error)) this.removeRow(key);
      else this.changeRow(key, { status: "file" });
      throw error;
    }
  }

  private removeRow(key: string): void {
    this.changeRow(key, { status: "gone" });
    this.after(LEAVING_MS, () => this.replaceRow(key, []));
  }

  private changeRow(key: string, change: Partial<BackupRowState>): void {
    this.setState({ rows: this.state.rows.map((row) => (row.key === key ? { ...row, ...change } : row)) });
  }

  private replaceRow(key: string, rows: BackupRowState[]): void {
    this.setState({ rows: this.state.rows.flatMap((row) => (row.key === key ? rows : [row])) });
  }
}
