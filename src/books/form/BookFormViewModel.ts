import type { BookEntry } from "@/model/books/BookEntry";
import type { BookModel } from "@/model/books/BookModel";
import { replaceTag } from "@/model/groups/replaceTag";
import { isSameValue } from "@/model/isSameValue";
import { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { ViewModel } from "@/state/ViewModel";
import { FindBookWithSeriesNumberUseCase } from "@/storage/books/FindBookWithSeriesNumberUseCase";
import { FindSeriesByNameUseCase } from "@/storage/groups/seriesUseCases";
import { TagRepo } from "@/storage/names/NameRepo";
import { type BookFormState, bookFormOf } from "./BookFormState";
import { lengthFields } from "./BookLengthForm";
import { type BookFormError, bookFormError } from "./bookFormError";
import { SaveEditedBookUseCase } from "./SaveEditedBookUseCase";
import { SaveNewBookUseCase } from "./SaveNewBookUseCase";

/** A book while it is entered or edited. */
export class BookFormViewModel extends ViewModel<BookFormState> {
  private readonly initial = this.state;

  constructor(
    /** As it was when the form was opened. */
    private readonly book: BookModel,
    /** Null for a new book. */
    readonly bookKey: string | null,
    /** A new book that was bought: the reader is asked once where and for how much. */
    public asksForPurchase = false,
  ) {
    super(bookFormOf(book));
  }

  override start(): void {
    this.own(
      locate(TagRepo).renamed.listen(({ from, to }) =>
        this.change({ tags: replaceTag(this.state.tags, from, to) }),
      ),
    );
  }

  /** Whether there is something to lose. */
  get hasChanges(): boolean {
    return !isSameValue(this.state, this.initial);
  }

  /** How the form of a book on the shelf began. */
  get saved(): BookFormState | undefined {
    return this.bookKey === null ? undefined : this.initial;
  }

  /** What is missing to save it. */
  get error(): BookFormError | undefined {
    return bookFormError(this.state, this.saved);
  }

  readonly change = (changes: Partial<BookFormState>): void => {
    this.setState(changes);
  };

  /** Where the reader is, when the total that he has just entered lies before it. */
  get positionBeyondTotal(): number | null {
    const { pageType, totalPage, curPage } = this.book;
    const length = lengthFields(this.state);
    const isShorter = length.pageType === pageType && length.totalPage < Math.min(totalPage, curPage);
    return isShorter && this.book.latestRead()?.status !== "DONE" ? curPage : null;
  }

  /** The book that has the number in the series already, if the reader has just given it to this one as well. */
  async findSameSeriesNumber(): Promise<BookModel | undefined> {
    const { isSeries, seriesName, seriesNumber } = this.state;
    const { initial } = this;
    const isKept = seriesName === initial.seriesName && seriesNumber === initial.seriesNumber;
    if (!isSeries || (isKept && this.bookKey !== null)) return undefined;
    const series = await locate(FindSeriesByNameUseCase).call(seriesName.trim(), this.book.series);
    if (!series) return undefined;
    const find = locate(FindBookWithSeriesNumberUseCase);
    return (await find.call(series.key, seriesNumber, this.bookKey))?.value;
  }

  /** Null when the book was deleted while the form was open. */
  save(): Promise<BookEntry | null> {
    const { book, bookKey, state } = this;
    if (bookKey === null) return locate(SaveNewBookUseCase).call(book, state);
    return locate(SaveEditedBookUseCase).call(new KeyedRecord(bookKey, book), state);
  }
}
