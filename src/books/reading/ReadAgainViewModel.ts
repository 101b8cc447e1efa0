/*
 * Holds the form for another reading and keeps its numbers consistent. The state is filled from
 * the book, and from then on the setters adjust `total` whenever the unit or the page count
 * changes. `errorKey` judges the length, and save() hands the form to StartReadingUseCase under
 * the key of the book.
 */
import type { BookModel } from "@/model/BookModel";
import type { BookType } from "@/model/BookType";
import type { KeyedRecord } from "@/model/KeyedRecord";
import type { PageType } from "@/model/PageType";
import { locate } from "@/state/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { ViewModel } from "@/state/ViewModel";
import { lengthError } from "../form/bookFormError";
import { pageTypeFor } from "../form/pageTypeFor";
import { startTimeOn } from "./chosenTimes";
import { StartReadingUseCase } from "./StartReadingUseCase";

interface ReadAgainState {
  bookType: BookType;
  pageType: PageType;
  /** The pages of the printed book, or its episodes. */
  realTotal: number;
  /** In units of the page type. */
  total: number;
  startDate: Date;
}

/** Another reading of a book, maybe in another form. */
export class ReadAgainViewModel extends ViewModel<ReadAgainState> {
  constructor(private readonly book: KeyedRecord<string, BookModel>) {
    const { bookType, pageType, realTotalPage: realTotal, totalPage: total } = book.value;
    super({ bookType, pageType, realTotal, total, startDate: new Date() });
  }

  selectBookType(bookType: BookType): void {
    if (bookType === this.state.bookType) return;
    this.setState({ bookType });
    // Goes through selectPageType so that the total changes along with the unit. If the unit still
    // fits the new book form, the total stays as it is.
    this.selectPageType(pageTypeFor(bookType, this.state.pageType, locate(SettingsBloc).settings));
  }

  selectPageType(pageType: PageType): void {
    const { pageType: before, realTotal } = this.state;
    // Choosing the current unit again must not reset the total: a time already entered would fall
    // back to 0.
    if (pageType === before) return;
    // Pages and episodes come back from `realTotal`, so going from 320 pages to percent and back
    // gives 100 and then 320. A time cannot be derived from pages and has to be entered.
    const totals: Record<PageType, number> = { PAGE: realTotal, EPISODE: realTotal, PERCENT: 100, TIME: 0 };
    this.setState({ pageType, total: totals[pageType] });
  }

  setTotalPages(realTotal: number): void {
    const { pageType, total } = this.state;
    // Only in these units are both numbers the same. With PERCENT, setting 300 pages changes
    // `realTotal` and leaves the total at 100.
    const isCounted = pageType === "PAGE" || pageType === "EPISODE";
    this.setState({ realTotal, total: isCounted ? realTotal : total });
  }

  setTotalTime(total: number): void {
    this.setState({ total });
  }

  setStartDate(startDate: Date): void {
    this.setState({ startDate });
  }

  /** The key of the text that says what is still missing. */
  get errorKey(): string | undefined {
    return lengthError(this.state)?.text;
  }

  /**
   * Does not look at `errorKey`; the caller has to do so first.
   */
  async save(): Promise<void> {
    const { bookType, pageType, realTotal, total, startDate } = this.state;
    await locate(StartReadingUseCase).call(this.book.key, {
      ...{ bookType, pageType, realTotalPage: realTotal, totalPage: total },
      start: startTimeOn(startDate),
    });
  }
}
