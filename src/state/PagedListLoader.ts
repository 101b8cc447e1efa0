import type { KeyedRecord, RecordKey } from "@/model/KeyedRecord";
import type { EventStream } from "@/platform/EventStream";
import { logError } from "@/platform/log";
import { MOST_AT_ONCE } from "@/storage/mapInSlices";
import type { RepoChangeEvent } from "@/storage/Repo";
import { Debouncer } from "./Debouncer";
import { ViewModel } from "./ViewModel";

export interface ListEntry {
  readonly key: RecordKey;
}

export interface PagedListState<E extends ListEntry> {
  entries: readonly E[];
  /** How many the whole list has; null until that is known. */
  count: number | null;
  /** "loaded" once the last page is there. After a failure, `reload` tries again. */
  status: "ready" | "loading" | "loaded" | "failed";
  /** Rises when the list begins anew at its top. */
  turn: number;
}

/** What is asked of a list: a page of it or, with `keys`, those of these records that belong to it now. */
export interface ListPage<E extends ListEntry> {
  /** The last entry of the page before. */
  after?: E;
  limit?: number;
  keys?: E["key"][];
}

interface ListSource<E extends ListEntry> {
  /** Only at the end of the list there are fewer entries than `limit`. */
  load: (page: ListPage<E>) => Promise<E[]>;
  count?: () => Promise<number>;
  /** The store whose changes the list follows. */
  // biome-ignore lint/suspicious/noExplicitAny: only the keys are looked at
  changes?: EventStream<RepoChangeEvent<any, any>>;
  /** The size of the first page. Each further one is twice as large, up to `most`. */
  first?: number;
  most?: number;
}

const QUIET_TIME = 100;

/** A list that is loaded page by page as the reader scrolls, and stays in step with its store. */
export class PagedListLoader<E extends ListEntry = KeyedRecord<string, unknown>> extends ViewModel<
  PagedListState<E>
> {
  private readonly first: number;
  private readonly most: number;
  private nextSize: number;
  /** The end of the last page; the entries themselves may have changed since. */
  private cursor: E | undefined;
  private run = 0;
  private turn = 0;
  private readonly changed = new Set<E["key"]>();
  private isFollowing = false;
  private readonly reloading = new Debouncer<void>(QUIET_TIME, () => this.reload());

  constructor(private readonly source: ListSource<E>) {
    super({ entries: [], count: null, status: "loading", turn: 0 });
    this.first = source.first ?? 100;
    this.most = source.most ?? MOST_AT_ONCE;
    this.nextSize = this.first;
  }

  override start(): void {
    const { changes } = this.source;
    this.own(() => this.reloading.cancel());
    if (changes) {
      this.own(changes.listen(({ record }) => (record ? this.refresh(record.key) : void this.restart())));
    }
    void this.restart();
  }

  /** Loads the next page, unless a load runs or the list has ended. */
  async loadMore(): Promise<void> {
    const { status, entries } = this.state;
    if (status !== "ready") return;
    await this.read(entries.length + this.nextSize, entries, this.cursor);
  }

  /** Begins anew at the top: the order has changed, or what is looked for. */
  async restart(): Promise<void> {
    this.turn++;
    await this.reload();
  }

  /** Loads anew what is there, so that the reader keeps his place. */
  async reload(): Promise<void> {
    const isAtTop = this.turn !== this.state.turn;
    if (isAtTop) this.nextSize = this.first;
    const isRead = this.read(isAtTop ? this.first : Math.max(this.state.entries.length, this.first));
    void this.recount();
    await isRead;
  }

  /** Reloads once there was no change for a moment. */
  reloadSoon(): void {
    this.reloading.trigger();
  }

  /** A record was added, changed or deleted. */
  refresh(key: E["key"]): void {
    this.changed.add(key);
    void this.followChanges();
  }

  private async read(wanted: number, before: readonly E[] = [], cursor?: E): Promise<void> {
    const run = ++this.run;
    this.setState({ status: "loading" });
    try {
      let entries = before;
      let isEnd = false;
      while (!isEnd && entries.length < wanted) {
        const limit = Math.min(wanted - entries.length, this.most);
        const page = await this.source.load({ after: cursor, limit });
        if (run !== this.run || !this.isActive) return;
        const known = new Set(entries.map((entry) => entry.key));
        entries = entries.concat(page.filter((entry) => !known.has(entry.key)));
        cursor = page.at(-1) ?? cursor;
        isEnd = page.length < limit;
      }
      this.cursor = cursor;
      this.nextSize = Math.min(2 * this.nextSize, this.most);
      this.setState({ entries, status: isEnd ? "loaded" : "ready", turn: this.turn });
    } catch (error) {
      if (run !== this.run) return;
      logError("A list could not be loaded", error);
      // What is there may be in another order, or what was looked for before.
      const isOutdated = this.turn !== this.state.turn;
      this.setState({ status: "failed", ...(isOutdated && { entries: [], turn: this.turn }) });
    }
    void this.followChanges();
  }

  private async recount(): Promise<void> {
    const { count } = this.source;
    if (!count) return;
    await this.latest("count", count, (number) => this.setState({ count: number })).catch((error) =>
      logError("A list could not be counted", error),
    );
  }

  /**
   * Asks which of the changed records belong to the list now: these are shown as they are, the others leave it.
   * Waits for a load that runs, since what that reads may be older than the change.
   */
  private async followChanges(): Promise<void> {
    if (this.isFollowing) return;
    this.isFollowing = true;
    // The changes of one batch are told one after the other.
    await Promise.resolve();
    while (this.changed.size > 0 && this.state.status !== "loading" && this.isActive) {
      const keys = [...this.changed];
      this.changed.clear();
      if (keys.length > this.most) {
        this.reloadSoon();
        continue;
      }
      const run = this.run;
      try {
        const present = await this.source.load({ keys });
        if (run === this.run) {
          this.takeOver(keys, present);
          void this.recount();
        } else for (const key of keys) this.changed.add(key);
      } catch (error) {
        logError("A list could not follow a change", error);
        this.reloadSoon();
      }
    }
    this.isFollowing = false;
  }

  private takeOver(keys: readonly E["key"][], present: readonly E[]): void {
    const gone = new Set(keys);
    const found = new Map(present.map((entry) => [entry.key, entry]));
    for (const key of found.keys()) gone.delete(key);
    const entries = this.state.entries
      .filter((entry) => !gone.has(entry.key))
      .map((entry) => found.get(entry.key) ?? entry);
    for (const { key } of entries) found.delete(key);
    this.setState({ entries });
    // Only the store knows the place of a new one.
    if (found.size > 0) this.reloadSoon();
  }
}
