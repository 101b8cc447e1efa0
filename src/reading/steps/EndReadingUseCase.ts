import type { ReadEnding } from "@/model/books/ReadRecordModel";
import { locate } from "@/platform/locator";
import { UNCHANGED } from "@/storage/SyncingRepo";
import { ChangeReadingsUseCase } from "./ChangeReadingsUseCase";

interface ReadingEnd extends ReadEnding {
  /** The number of the reading. */
  nth: number;
  status: "DONE" | "GIVE_UP";
  /** It ends now; otherwise the record of its end is edited. */
  isNew: boolean;
}

/** Finishes a reading or gives it up, and changes what the reader said of it then. */
export class EndReadingUseCase {
  constructor(private readonly changeReadings = locate(ChangeReadingsUseCase)) {}

  /** Answers false when the reading is gone, or was opened again before an earlier end was edited. */
  async call(bookKey: string, { nth, status, isNew, ...ending }: ReadingEnd): Promise<boolean> {
    const changed = await this.changeReadings.call(bookKey, (book) => {
      const read = book.readingByNumber(nth);
      if (!read || (!isNew && read.status !== status)) return UNCHANGED;
      if (status === "DONE") read.finish(book, ending, isNew);
      else read.giveUp(book, ending, isNew);
      return { reason: status === "DONE" ? "readDone" : "giveUp", isNewlyDone: isNew };
    });
    if (changed) this.changeReadings.announce(changed);
    return changed !== null;
  }
}
