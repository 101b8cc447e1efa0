import { vi } from "vitest";
import { MemoryCloud } from "./MemoryCloud";
import { type Random, randomBy } from "./randomBy";

/** The server, the time and the troubles that the devices of one run share. */
export class TestWorld {
  readonly cloud = new MemoryCloud();
  readonly random: Random;
  /** How likely a request is to fail, the app to be killed in a sync, and the reader to write just then. */
  readonly troubles = { network: 0.1, kills: 0.15, edits: 0.2 };
  private now = Date.UTC(2026, 0, 1);
  private lastKey = 0;

  /** Only the time is made up, and only while `vi` says so. */
  constructor(seed: number) {
    this.random = randomBy(seed);
    vi.useFakeTimers({ toFake: ["Date"], now: this.now });
  }

  /** No two devices do anything in the same moment, whatever their clocks say. */
  tick(clockAhead = 0): number {
    this.now += 1_000;
    vi.setSystemTime(this.now + clockAhead);
    return this.now;
  }

  newKey(prefix: string): string {
    return `${prefix}${++this.lastKey}`;
  }

  calmDown(): void {
    Object.assign(this.troubles, { network: 0, kills: 0, edits: 0 });
  }
}
