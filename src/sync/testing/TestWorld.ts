import { vi } from "vitest";
import { MemoryCloud } from "./MemoryCloud";
import { type Random, randomBy } from "./randomBy";
import type { TestDevice } from "./TestDevice";

/** Enough for a reader's days to differ. */
const STEP_MS = 7_201_000;

/** The server, the time and the troubles that the devices of one run share. */
export class TestWorld {
  readonly cloud = new MemoryCloud(() => this.now);
  readonly random: Random;
  readonly devices: TestDevice[] = [];
  /**
   * How likely a request is to fail, the app to be killed in a sync, the reader to write just then, a step to be left out, and
   * the account to refuse what is told of a record.
   */
  readonly troubles = { network: 0.1, kills: 0.15, edits: 0.2, pauses: 0.4, refusals: 0.05 };
  private now = Date.UTC(2026, 0, 1);
  /** Sessions that a reader saved. */
  logged: { book: string; reading: number; session: number }[] = [];
  /** Books of which readings were deleted: notes that stay behind may join any that begins later. */
  readonly shrunken = new Set<string>();
  /** Books of which the account took something later than their notes, which may know no reading by then. */
  readonly late = new Set<string>();
  /**
   * Books that were given another length or unit, once for each time. After the second one, the places of their notes depend on
   * which of them a device heard of first.
   */
  readonly recounted: string[] = [];
  /** A backup can bring one back, though not always with what another device logged in it meanwhile. */
  private readonly deletedReadings = new Set<string>();
  /** Then sessions may be gone, and so may pictures: the copies have none. */
  wasRestored = false;
  /** A picture that was lost with the server's latest state can be missing on those that have its note by now. */
  wasPutBack = false;
  private isIncomplete = false;
  /** Books and notes that the account has, and nobody has deleted since, each with its book. */
  readonly confirmed = new Map<string, string>();
  private readonly deleted = new Set<string>();
  /** Since a device last chose to replace the account's data. */
  private readonly added = new Set<string>();
  /** The account's data that these belong to. */
  private confirmedVersion = 0;
  private readonly tidied = new Set<number>();
  private lastKey = 0;
  private readonly requests = new Map<string, number>();

  /** Only the time is made up, and only while `vi` says so. */
  constructor(private readonly seed: number) {
    this.random = randomBy(seed);
    vi.useFakeTimers({ toFake: ["Date"], now: this.now });
    const isHard = (key: string) => randomBy(hashOf(`${seed} ${key}`)).chance(this.troubles.refusals);
    // What is too long: never a mere name, nor a note from the start.
    this.cloud.refuses = ({ type, method, model_key }) => {
      if (!(type === "book" || (type === "note" && method === "update")) || !isHard(model_key)) return false;
      if (type === "book") this.late.add(model_key);
      return true;
    };
  }

  /** No two devices do anything in the same moment, whatever their clocks say. */
  tick(clockAhead = 0): number {
    this.now += STEP_MS;
    vi.setSystemTime(this.now + clockAhead);
    return this.now;
  }

  /** The same for the same request, however those that are made at once overtake each other. */
  readonly fails = (request: string): boolean => {
    const times = (this.requests.get(request) ?? 0) + 1;
    this.requests.set(request, times);
    return randomBy(hashOf(`${this.seed} ${times} ${request}`)).chance(this.troubles.network);
  };

  /** The reader has deleted them, whatever a backup or another device may still hold. */
  forgetSessions(book: string, reading?: number): void {
    this.shrunken.add(book);
    this.deletedReadings.add(`${book} ${reading}`);
    this.logged = this.logged.filter(
      (log) => log.book !== book || (reading !== undefined && log.reading !== reading),
    );
  }

  /** Without a reading, the book itself. */
  wasDeleted(book: string, reading?: number): boolean {
    return this.deletedReadings.has(`${book} ${reading}`);
  }

  /** All of this is on a device that is in step. Of what was there before, new data keep only what came after the choice. */
  confirm(present: ReadonlyMap<string, string>): void {
    const { dbVersion: version, replaced_db_versions: replaced = [] } = this.cloud.document!;
    const since = [...replaced.slice(replaced.indexOf(this.confirmedVersion) + 1), version];
    if (version !== this.confirmedVersion && !since.every((each) => this.tidied.has(each)))
      for (const key of this.confirmed.keys()) if (!this.added.has(key)) this.confirmed.delete(key);
    this.confirmedVersion = version;
    for (const [key, book] of present)
      if (!this.deleted.has(key) && !this.deleted.has(book)) this.confirmed.set(key, book);
  }

  /** Should a device renew the account's database next, nobody gives back any more what the server has lost. */
  putServerBack(toEarlierState: () => void): void {
    toEarlierState();
    this.wasPutBack = true;
    this.isIncomplete = true;
    this.added.clear();
  }

  add(keys: readonly string[]): void {
    for (const key of keys) this.added.add(key);
  }

  /** Notes go with their book, also those that its device doesn't have. */
  forget(keys: readonly string[]): void {
    for (const key of keys) this.deleted.add(key);
    for (const [key, book] of this.confirmed)
      if (this.deleted.has(key) || this.deleted.has(book)) this.confirmed.delete(key);
  }

  replace(unsentDeletions: readonly string[]): void {
    this.wasRestored = true;
    this.deleted.clear();
    this.added.clear();
    this.forget(unsentDeletions);
  }

  tidy(version: number): void {
    if (!this.isIncomplete) this.tidied.add(version);
    this.isIncomplete = false;
  }

  newKey(prefix: string): string {
    return `${prefix}${++this.lastKey}`;
  }

  calmDown(): void {
    Object.assign(this.troubles, { network: 0, kills: 0, edits: 0, pauses: 0, refusals: 0 });
    this.cloud.isFull = false;
  }
}

const hashOf = (text: string) =>
  [...text].reduce((sum, letter) => Math.imul(sum, 31) + letter.charCodeAt(0), 7);
