import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { UpdateBookUseCase } from "@/storage/books/UpdateBookUseCase";
import { UNCHANGED } from "@/storage/SyncingRepo";

type StoredBook = KeyedRecord<string, BookModel> | null;

/** Pauses the reading that is under way. */
export class PauseReadingUseCase {
  constructor(private readonly updateBook = locate(UpdateBookUseCase)) {}

  call(bookKey: string, time = new Date()): Promise<StoredBook> {
    return this.updateBook.change(bookKey, (book) => {
      const read = book.latestReadWithStatus("READING");
      if (!read) return UNCHANGED;
      read.pause(book, time);
    });
  }
}

/** Goes on with the reading that is paused. */
export class ResumeReadingUseCase {
  constructor(private readonly updateBook = locate(UpdateBookUseCase)) {}

  call(bookKey: string, time = new Date()): Promise<StoredBook> {
    return this.updateBook.change(bookKey, (book) => {
      const read = book.latestReadWithStatus("PAUSE");
      const pause = read?.readPauseList.at(-1);
      if (!read || !pause) return UNCHANGED;
      read.replacePause(pause, Math.max(time.getTime(), pause.start));
      book.replaceRead(read);
    });
  }
}
