import type { BookEntry } from "@/model/books/BookEntry";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { locate } from "@/platform/locator";
import { ViewModel } from "@/state/ViewModel";
import { BookRepo } from "@/storage/books/BookRepo";
import { EndReadingUseCase } from "./EndReadingUseCase";

/** How a reading ended: with the last page, or before. */
export type ReadingEndStatus = "DONE" | "GIVE_UP";

interface EndedReadState {
  book: BookEntry;
  reading: ReadRecordModel;
  /** What the reader entered; null as long as the reading's own stands there. */
  star: number | null;
  comment: string | null;
  editingComment: boolean;
}

/** What the reader says of a reading that ends now, or that ended before. */
export class EndedReadViewModel extends ViewModel<EndedReadState> {
  constructor(
    book: BookEntry,
    reading: ReadRecordModel,
    private readonly status: ReadingEndStatus,
    private readonly isNewlyDone: boolean,
  ) {
    super({ book, reading, star: null, comment: null, editingComment: false });
  }

  override start(): void {
    this.own(
      locate(BookRepo).changes.listen(({ type, record }) => {
        const { book, reading } = this.state;
        if (type !== "update" || record?.key !== book.key) return;
        const present = record.value.sameReading(reading, book.value);
        this.setState({ book: record, reading: present ?? reading.withoutNumber() });
      }),
    );
  }

  get star(): number {
    return this.state.star ?? this.state.reading.star;
  }

  get comment(): string {
    return this.state.comment ?? this.state.reading.comment ?? "";
  }

  /** When the reading has ended, or will have once it is saved. */
  get end(): number {
    const { reading } = this.state;
    if (this.status === "DONE") return reading.finishEndMillis(this.isNewlyDone);
    return this.isNewlyDone ? Date.now() : reading.end;
  }

  /** It may have been opened again since. */
  get hasEnded(): boolean {
    return this.isNewlyDone || this.state.reading.status === this.status;
  }

  /** Whether the reader says something else of the reading than before. */
  get hasEntries(): boolean {
    const { star, comment } = this.state.reading;
    return this.hasEnded && (this.star !== star || this.comment !== (comment ?? ""));
  }

  /** Whether there is something to save. */
  get hasChanges(): boolean {
    return this.isNewlyDone || this.hasEntries;
  }

  setStar(star: number): void {
    this.setState({ star });
  }

  setComment(comment: string): void {
    this.setState({ comment });
  }

  setEditingComment(editingComment: boolean): void {
    this.setState({ editingComment });
  }

  /** Answers false when the reading was deleted meanwhile. */
  save(): Promise<boolean> {
    const { book, reading } = this.state;
    const { star, comment, status, isNewlyDone: isNew } = this;
    return locate(EndReadingUseCase).call(book.key, { nth: reading.nth, status, star, comment, isNew });
  }
}
