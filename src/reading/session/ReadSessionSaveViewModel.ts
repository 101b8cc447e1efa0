import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import type { ReadStatus } from "@/model/books/ReadStatus";
import { locate } from "@/platform/locator";
import { ViewModel } from "@/state/ViewModel";
import { GetBookByKeyUseCase } from "@/storage/books/GetBookByKeyUseCase";
import { finishesReading, placeOf, type ReadingPlace, readingOf } from "./addSession";
import type { ProgressChoice } from "./pickProgress";
import type { ReadSessionState } from "./ReadSessionState";
import { SaveReadSessionUseCase } from "./SaveReadSessionUseCase";

export class ReadSessionSaveViewModel extends ViewModel<ReadSessionState> {
  /** A book that plays at its own speed takes as long as it moves on, until the reader says otherwise. */
  private isTimeGiven: boolean;
  /** The position that gave way to the last page when the reader chose the end. */
  private pageBeforeEnd: number | null = null;

  constructor(session: ReadSessionState) {
    super(session);
    this.isTimeGiven = this.place.pageType !== "TIME" || session.seconds !== 0;
  }

  get reading(): ReadRecordModel | null {
    return readingOf(this.state);
  }

  get place(): ReadingPlace {
    return placeOf(this.state.book.value, this.reading);
  }

  /** Whether the session can pause or end its reading. */
  get isStillReading(): boolean {
    if (this.state.editedEntry) return false;
    return !["DONE", "GIVE_UP", "PAUSE"].includes(this.reading?.status ?? "");
  }

  get finishesReading(): boolean {
    return this.isStillReading && finishesReading(this.state, this.place);
  }

  setStatus(status: ReadStatus): void {
    const { totalPage } = this.place;
    if (status === "DONE" && this.state.status !== "DONE" && totalPage > 0) {
      this.pageBeforeEnd = this.state.page;
      this.moveTo(totalPage);
    } else if (status !== "DONE" && this.pageBeforeEnd !== null) {
      // Chosen by mistake: the last page would end the reading all the same.
      this.moveTo(this.pageBeforeEnd);
      this.pageBeforeEnd = null;
    }
    this.setState({ status });
  }

  setPage(value: number): void {
    this.pageBeforeEnd = null;
    const { totalPage } = this.place;
    const isAtEnd = totalPage > 0 && value >= totalPage;
    const { status } = this.state;
    if (status === "DONE" && value < totalPage) this.setState({ status: "READING" });
    if (status === "READING" && isAtEnd && this.isStillReading) this.setState({ status: "DONE" });
    this.moveTo(isAtEnd ? totalPage : value);
  }

  applyProgressChoice({ page, status }: ProgressChoice): void {
    this.setPage(page);
    if (status) this.setStatus(status);
  }

  setStar(star: number): void {
    this.setState({ star });
  }

  setComment(comment: string): void {
    this.setState({ comment });
  }

  setSeconds(seconds: number): void {
    this.isTimeGiven = true;
    this.setState({ seconds });
  }

  /**
   * Nobody reads before the start, after the end, nor in the future: a position from there would stand above all that
   * follow until then.
   */
  setSessionTime(time: Date): void {
    const { start = 0, end = 0 } = this.reading ?? {};
    this.setState({ sessionTime: new Date(Math.max(Math.min(time.getTime(), end || Date.now()), start)) });
  }

  /** Answers false when the book is not being read any more; `addToLastReading` is a way out then. */
  save(): Promise<boolean> {
    return locate(SaveReadSessionUseCase).call(this.state);
  }

  /** Lets the session belong to the last reading, whatever became of it. Answers false when there is none. */
  async addToLastReading(): Promise<boolean> {
    const book = await locate(GetBookByKeyUseCase).call(this.state.book.key);
    const reading = book?.value.latestRead();
    if (!book || !reading) return false;
    this.setState({ book, reading });
    return true;
  }

  private moveTo(page: number): void {
    const seconds = Math.max(Math.trunc(page - this.place.page), 0);
    this.setState(this.isTimeGiven ? { page } : { page, seconds });
  }
}
