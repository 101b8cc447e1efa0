import type { BookModel } from "@/model/books/BookModel";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { isEnded } from "@/model/books/ReadStatus";
import { locate } from "@/platform/locator";
import { BookRepo } from "@/storage/books/BookRepo";
import { ChangeBookWithNotesUseCase } from "@/storage/books/ChangeBookWithNotesUseCase";
import { UNCHANGED } from "@/storage/SyncingRepo";
import { deleteTimelineEvent, moveTimelineEvent } from "./timelineEdits";
import type { TimelineEntry } from "./timelineEntries";

/** Corrects what happened in a reading. An entry that is gone by now, with its reading or without it, is left alone. */
export class EditTimelineUseCase {
  constructor(
    private readonly changeBook = locate(ChangeBookWithNotesUseCase),
    private readonly books = locate(BookRepo),
  ) {}

  delete(entry: TimelineEntry): Promise<boolean> {
    return this.change(entry, (read, book) => deleteTimelineEvent(book, read, entry));
  }

  /** Answers the time that the event has now: another one where the wanted time would be out of order. */
  async move(entry: TimelineEntry, wanted: Date): Promise<number | null> {
    let time: number | null = null;
    await this.change(entry, (read) => {
      time = moveTimelineEvent(read, entry, wanted);
      return time !== null;
    });
    return time;
  }

  private async change(
    { book: { key, value: before }, reading: shown }: TimelineEntry,
    edit: (read: ReadRecordModel, book: BookModel) => boolean,
  ): Promise<boolean> {
    let isChanged = false;
    const { book: saved } = await this.changeBook.call(key, (book) => {
      const read = book.sameReading(shown, before);
      isChanged = read !== null && edit(read, book);
      if (!isChanged) return UNCHANGED;
      read!.touch();
      book.refreshDerivedFields();
    });
    if (saved && isChanged && isEnded(shown.status)) this.books.sendReadEnd("update", saved);
    return isChanged;
  }
}
