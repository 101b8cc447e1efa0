import type { BookEntry } from "@/model/books/BookEntry";
import type { BookModel } from "@/model/books/BookModel";
import type { TempBookModel } from "@/model/books/TempBookModel";
import { isSameValue } from "@/model/isSameValue";
import { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { withTimeout } from "@/platform/withTimeout";
import { AppEventBus, ReadSessionEventBus } from "@/state/eventBuses";
import { BookRepo } from "@/storage/books/BookRepo";
import { TempBookRepo } from "@/storage/books/TempBookRepo";
import { UpdateBookUseCase } from "@/storage/books/UpdateBookUseCase";
import { ReadTimerRecordRepo } from "@/storage/ReadTimerRecordRepo";
import { UNCHANGED } from "@/storage/SyncingRepo";

declare module "@/state/eventBuses" {
  interface AppEvents {
    /** A book was read to its end. */
    bookDone: { book: BookEntry };
  }
}

/** What was done to the readings of a book. */
export interface ReadingChange {
  reason: "session" | "readDone" | "giveUp";
  /** The reading ended just now; otherwise the record of an earlier end was edited. */
  isNewlyDone?: boolean;
  /** A session was added. The timer of a timed one ends with the change. */
  session?: "timed" | "untimed";
}

/**
 * Changes the readings of a book so that a crash can neither lose the change nor repeat it. The changed book is kept
 * aside from before it is stored until its timer is cleared, and the next start does what was left to do.
 */
export class ChangeReadingsUseCase {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly updateBook = locate(UpdateBookUseCase),
    private readonly tempBook = locate(TempBookRepo),
    private readonly timerRecord = locate(ReadTimerRecordRepo),
    private readonly sessionEvents = locate(ReadSessionEventBus),
    private readonly appEvents = locate(AppEventBus),
  ) {}

  /** Null when the book is gone or there was nothing to change. Whoever calls it announces the change. */
  async call(
    key: string,
    edit: (book: BookModel) => ReadingChange | typeof UNCHANGED,
  ): Promise<TempBookModel | null> {
    let changed: TempBookModel | null = null;
    let updatedAt = 0;
    let isTimed = false;
    let isTooLate = false;
    const write = this.updateBook.change(key, async (book) => {
      // The reader was told that it failed, and may have tried again.
      if (isTooLate) return UNCHANGED;
      // What is still waiting belongs to the book already.
      const waiting = (await this.tempBook.load()).findLast((each) => each.book.key === key);
      if (waiting && waiting.book.value.updatedAt > book.updatedAt) Object.assign(book, waiting.book.value);
      const change = edit(book);
      if (change === UNCHANGED) return UNCHANGED;
      // Above the stored time even after the clock was set back: the next start goes by it.
      updatedAt = Math.max(Date.now(), book.updatedAt + 1);
      book.updatedAt = updatedAt;
      const { reason, ...additionalInfo } = change;
      isTimed = change.session === "timed";
      changed = { reason, book: new KeyedRecord(key, book), additionalInfo };
      await this.tempBook.add(changed);
    });
    await withTimeout(write).catch((error) => {
      isTooLate = true;
      throw error;
    });
    if (isTimed) await this.timerRecord.clear();
    if (changed) await this.tempBook.remove(key, updatedAt);
    return changed;
  }

  /**
   * Finishes what a crash or a full disk cut short. A book that was changed otherwise since then is left as it is. What
   * fails again is kept for the next start.
   */
  async resume(): Promise<void> {
    const failures: unknown[] = [];
    /** When the changes were made that are stored by now. */
    const stored = new Map<string, number>();
    for (const changed of await this.tempBook.load()) {
      const { key, value } = changed.book;
      const { updatedAt } = value;
      try {
        const isStored = await this.store(changed.book, stored.get(key));
        if (isStored) stored.set(key, updatedAt);
        if (isStored && changed.additionalInfo.session === "timed") await this.endTimer(key, updatedAt);
        await this.tempBook.remove(key, updatedAt);
        if (isStored) this.announce(changed);
      } catch (error) {
        logError(`The readings of the book ${key} still can't be stored`, error);
        failures.push(error);
      }
    }
    if (failures.length > 0) throw failures[0];
  }

  announce({ reason, book, additionalInfo: { isNewlyDone, session } }: TempBookModel): void {
    if (session) this.sessionEvents.send({ bookKey: book.key });
    if (reason !== "session") this.books.sendReadEnd(isNewlyDone ? "add" : "update", book);
    if (reason === "readDone" && isNewlyDone) this.appEvents.send({ type: "bookDone", book });
  }

  /** Answers whether the changed book is stored now. Of several changes, the later one holds the earlier. */
  private async store(book: BookEntry, storedChange?: number): Promise<boolean> {
    const stored = (await this.books.get(book.key))?.value;
    if (!stored) return false;
    if (isSameValue(stored.reads, book.value.reads)) return true;
    if ((storedChange ?? stored.updatedAt) > book.value.updatedAt) return false;
    await this.updateBook.call(book);
    return true;
  }

  /** The reader may have begun another one since. */
  private async endTimer(bookKey: string, changedAt: number): Promise<void> {
    const timer = await this.timerRecord.load();
    if (timer?.bookKey === bookKey && timer.initialStartTime <= changedAt) await this.timerRecord.clear();
  }
}
