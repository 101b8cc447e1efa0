import { randomBytes } from "node:crypto";
import { existsSync, mkdirSync, rmSync, statfsSync, writeFileSync } from "node:fs";
import { join } from "node:path";

const MB = 1024 * 1024;
const SIZE = 32 * MB;
/** With less than this, the database can't be sure to write. */
const LEAST = 8 * MB;
/** On a full disk, so much is left for what is urgent. Others may be about to write, too. */
const URGENT = 2 * LEAST;
/** A reader's entries and deletions, many at once. */
const SMALL = MB / 4;
const PAUSE_MS = 60_000;

/**
 * Keeps a file that only takes up room. On a full disk even signing in and deleting need some: then it goes, and what it
 * leaves free is for small things alone, until there is room for all again.
 */
export class SpareRoom {
  private readonly path: string;
  private isKept: boolean;
  private restsUntil = 0;

  constructor(
    private readonly folder: string,
    private readonly freeBytes = readFreeBytes,
  ) {
    mkdirSync(folder, { recursive: true });
    this.path = join(folder, "spare-room");
    this.isKept = existsSync(this.path);
    this.hasRoomFor(0);
  }

  /** Whether a request with so many bytes may be taken. The last room is for what is urgent alone. */
  hasRoomFor(bytes: number, isUrgent = false): boolean {
    const free = this.freeBytes(this.folder);
    if (this.isKept && free < LEAST) this.giveUp();
    else if (!this.isKept && free > 2 * SIZE && Date.now() >= this.restsUntil) this.keep();
    else if (!this.isKept && free < URGENT && !isUrgent) return false;
    return bytes <= SMALL || (this.isKept && bytes < free - LEAST);
  }

  private keep(): void {
    // Noise, since some disks pack zeros to nothing.
    const noise = randomBytes(MB);
    try {
      writeFileSync(this.path, Buffer.concat(Array(SIZE / MB).fill(noise)));
      this.isKept = true;
    } catch {
      this.giveUp();
    }
  }

  /** For whoever finds no room, too: a quota is full before the disk is. */
  giveUp(): void {
    if (this.isKept)
      console.error(
        `The disk of ${this.folder} is full. Readers can sign in and delete, but add only small things, and soon nothing.`,
      );
    rmSync(this.path, { force: true });
    this.isKept = false;
    this.restsUntil = Date.now() + PAUSE_MS;
  }
}

function readFreeBytes(folder: string): number {
  const { bavail, bsize } = statfsSync(folder);
  return bavail * bsize;
}
