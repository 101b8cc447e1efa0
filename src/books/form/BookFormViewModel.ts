import type { BookModel } from "@/model/BookModel";
import { isSameValue } from "@/model/isSameValue";
import { ViewModel } from "@/state/ViewModel";
import { type BookFormState, bookFormOf } from "./BookFormState";

/** A book while it is entered or edited. */
export class BookFormViewModel extends ViewModel<BookFormState> {
  private readonly initial = this.state;

  constructor(
    /** As it was when the form was opened. */
    readonly book: BookModel,
    /** Null for a new book. */
    readonly bookKey: string | null,
  ) {
    super(bookFormOf(book));
  }

  /** Whether there is something to lose. */
  get hasChanges(): boolean {
    return !isSameValue(this.state, this.initial);
  }

  change(change: Partial<BookFormState>): void {
    this.setState(change);
  }
}
