import { vi } from "vitest";
import { MemoryCloud } from "./MemoryCloud";
import { type Random, randomBy } from "./randomBy";

/** The server, the time and the troubles that the devices of one run share. */
export class TestWorld {
  readonly cloud = new MemoryCloud();
  readonly random: Random;
  /** How likely a request is to fail, the app to be killed in a sync, the reader to write just then, and a step to be left out. */
  readonly troubles = { network: 0.1, kills: 0.15, edits: 0.2, pauses: 0.4 };
  private now = Date.UTC(2026, 0, 1);
  /** Sessions that a reader saved. */
  logged: { book: string; reading: number; session: number }[] = [];
  /** Books of which readings were deleted: notes that stay behind may join any that begins later. */
  readonly shrunken = new Set<string>();
  /** A backup can bring one back, though not always with what another device logged in it meanwhile. */
  private readonly deletedReadings = new Set<string>();
  /** Then sessions may be gone, and so may pictures: the copies have none. */
  wasRestored = false;
  private lastKey = 0;
  private readonly requests = new Map<string, number>();

  /** Only the time is made up, and only while `vi` says so. */
  constructor(private readonly seed: number) {
    this.random = randomBy(seed);
    vi.useFakeTimers({ toFake: ["Date"], now: this.now });
  }

  /** No two devices do anything in the same moment, whatever their clocks say. */
  tick(clockAhead = 0): number {
    this.now += 1_000;
    vi.setSystemTime(this.now + clockAhead);
    return this.now;
  }

  /** The same for the same request, however those that are made at once overtake each other. */
  readonly fails = (request: string): boolean => {
    const times = (this.requests.get(request) ?? 0) + 1;
    this.requests.set(request, times);
    const seed = [...`${this.seed} ${times} ${request}`].reduce(
      (sum, letter) => Math.imul(sum, 31) + letter.charCodeAt(0),
      7,
    );
    return randomBy(seed).chance(this.troubles.network);
  };

  /** The reader has deleted them, whatever a backup or another device may still hold. */
  forgetSessions(book: string, reading?: number): void {
    this.shrunken.add(book);
    this.deletedReadings.add(`${book} ${reading}`);
    this.logged = this.logged.filter(
      (log) => log.book !== book || (reading !== undefined && log.reading !== reading),
    );
  }

  wasDeleted(book: string, reading: number): boolean {
    return this.deletedReadings.has(`${book} ${reading}`);
  }

  newKey(prefix: string): string {
    return `${prefix}${++this.lastKey}`;
  }

  calmDown(): void {
    Object.assign(this.troubles, { network: 0, kills: 0, edits: 0, pauses: 0 });
  }
}
