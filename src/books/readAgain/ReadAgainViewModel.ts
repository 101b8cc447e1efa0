import type { BookEntry } from "@/model/books/BookEntry";
import { locate } from "@/platform/locator";
import { startTimeOn } from "@/reading/steps/chosenTimes";
import { StartReadingUseCase } from "@/reading/steps/StartReadingUseCase";
import { ViewModel } from "@/state/ViewModel";
import type { TextKey } from "@/text/textKeys";
import { type BookLengthForm, lengthFields, lengthFormOf } from "../form/BookLengthForm";
import { lengthError } from "../form/bookFormError";

interface ReadAgainState extends BookLengthForm {
  startDate: Date;
}

/** Another reading of a book, maybe in another form. */
export class ReadAgainViewModel extends ViewModel<ReadAgainState> {
  constructor(private readonly book: BookEntry) {
    super({ ...lengthFormOf(book.value), startDate: new Date() });
  }

  readonly change = (changes: Partial<ReadAgainState>): void => {
    this.setState(changes);
  };

  /** The length as it was the last time. */
  get saved(): BookLengthForm {
    return lengthFormOf(this.book.value);
  }

  /** The key of the text that says what is still missing. */
  get errorKey(): TextKey | undefined {
    return lengthError(this.state, this.saved)?.text;
  }

  async save(): Promise<void> {
    const start = startTimeOn(this.state.startDate);
    await locate(StartReadingUseCase).call(this.book.key, { ...lengthFields(this.state), start });
  }
}
