import type { BookModel } from "@/model/books/BookModel";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { locate } from "@/platform/locator";
import { AppEventBus } from "@/state/eventBuses";
import { SettingsBloc } from "@/state/SettingsBloc";
import { UpdateBookUseCase } from "@/storage/books/UpdateBookUseCase";
import { ReadTimerRecordRepo } from "@/storage/ReadTimerRecordRepo";
import { UNCHANGED } from "@/storage/SyncingRepo";
import { ChangeReadingsUseCase } from "../steps/ChangeReadingsUseCase";
import { type AddedSession, addSession, editSession, hasEntry } from "./addSession";
import type { ReadSessionState } from "./ReadSessionState";
import { readSessionResult } from "./readSessionResult";

/** Adds a session to its reading, or changes an entry of the history. */
export class SaveReadSessionUseCase {
  constructor(
    private readonly changeReadings = locate(ChangeReadingsUseCase),
    private readonly updateBook = locate(UpdateBookUseCase),
    private readonly timerRecord = locate(ReadTimerRecordRepo),
    private readonly appEvents = locate(AppEventBus),
    private readonly settings = locate(SettingsBloc),
  ) {}

  /**
   * Answers false when there is no reading that the session could belong to: nothing is lost, its timer stays. Likewise
   * when the entry that was changed is gone.
   */
  async call(session: ReadSessionState): Promise<boolean> {
    return session.editedEntry ? this.edit(session) : this.add(session);
  }

  private async add(session: ReadSessionState): Promise<boolean> {
    let read: ReadRecordModel | null = null;
    let added: AddedSession | null = null;
    const changed = await this.changeReadings.call(session.book.key, (book) => {
      read = sessionReading(book, session);
      if (!read) return UNCHANGED;
      added = addSession(book, read, session);
      return added.change;
    });
    if (!read || !added) return false;
    if (!changed) {
      if (session.timerStartMillis > 0) await this.timerRecord.clear();
      return true;
    }
    const result = readSessionResult(changed.book, read, added, this.settings.settings);
    if (result && !session.suppressResult) this.appEvents.send({ type: "readSessionSaved", result });
    this.changeReadings.announce(changed);
    return true;
  }

  private async edit(session: ReadSessionState): Promise<boolean> {
    let isThere = false;
    await this.updateBook.change(session.book.key, (book) => {
      const read = sessionReading(book, session);
      isThere = read !== null && hasEntry(read, session);
      return read && isThere && editSession(book, read, session) ? undefined : UNCHANGED;
    });
    return isThere;
  }
}

function sessionReading(
  book: BookModel,
  { book: before, reading }: ReadSessionState,
): ReadRecordModel | null {
  return reading ? book.sameReading(reading, before.value) : book.latestReadWithStatus("READING");
}
