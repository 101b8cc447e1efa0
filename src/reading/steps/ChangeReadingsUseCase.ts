import type { BookEntry } from "@/model/books/BookEntry";
import type { BookModel } from "@/model/books/BookModel";
import type { TempBookModel } from "@/model/books/TempBookModel";
import { isSameValue } from "@/model/isSameValue";
import { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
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
    let isTooLate = false;
    const write = this.updateBook.change(key, async (book) => {
      // The reader was told that it failed, and may have tried again.
      if (isTooLate) return UNCHANGED;
      const change = edit(book);
      if (change === UNCHANGED) return UNCHANGED;
      // Above the stored time even after the clock was set back: the next start goes by it.
      book.updatedAt = Math.max(Date.now(), book.updatedAt + 1);
      const { reason, ...additionalInfo } = change;
      changed = { reason, book: new KeyedRecord(key, book), additionalInfo };
      await this.tempBook.save(changed);
    });
    await withTimeout(write).catch((error) => {
      isTooLate = true;
      throw error;
    });
    if (changed) await this.complete(changed);
    return changed;
  }

  /** Finishes a change that a crash cut short. A book that was changed otherwise since then is left as it is. */
  async resume(): Promise<void> {
    const changed = await this.tempBook.load();
    if (!changed) return;
    const { key, value } = changed.book;
    const stored = await this.books.get(key);
    const isStored = stored !== null && isSameValue(stored.value.reads, value.reads);
    if (!isStored) {
      if (!stored || stored.value.updatedAt > value.updatedAt) return this.tempBook.clear();
      await this.updateBook.call(changed.book);
    }
    await this.complete(changed);
    this.announce(changed);
  }

  announce({ reason, book, additionalInfo: { isNewlyDone, session } }: TempBookModel): void {
    if (session) this.sessionEvents.send({ bookKey: book.key });
    if (reason !== "session") this.books.sendReadEnd(isNewlyDone ? "add" : "update", book);
    if (reason === "readDone" && isNewlyDone) this.appEvents.send({ type: "bookDone", book });
  }

  private async complete({ additionalInfo }: TempBookModel): Promise<void> {
    if (additionalInfo.session === "timed") await this.timerRecord.clear();
    await this.tempBook.clear();
  }
}
