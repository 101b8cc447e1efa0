import type { BookEntry } from "@/model/books/BookEntry";
import { locate } from "@/platform/locator";
import { UpdateBookUseCase } from "@/storage/books/UpdateBookUseCase";
import { UNCHANGED } from "@/storage/SyncingRepo";

/** Pauses the reading that is under way. */
export class PauseReadingUseCase {
  constructor(private readonly updateBook = locate(UpdateBookUseCase)) {}

  call(bookKey: string, time = new Date()): Promise<BookEntry | null> {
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

  call(bookKey: string, time = new Date()): Promise<BookEntry | null> {
    return this.updateBook.change(bookKey, (book) => {
      const read = book.latestReadWithStatus("PAUSE");
      const pause = read?.readPauseList.at(-1);
      if (!read || !pause) return UNCHANGED;
      read.replacePause(pause, Math.max(time.getTime(), pause.start));
      book.replaceRead(read);
    });
  }
}
