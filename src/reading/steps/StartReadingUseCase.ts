import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import type { UpdateBookUseCase } from "@/storage/books/UpdateBookUseCase";
import type { NoteRepo } from "@/storage/notes/NoteRepo";
import { combineFiltersAnd, equals } from "@/storage/RecordFilter";

type ReadingForm = Pick<BookModel, "bookType" | "pageType" | "totalPage" | "realTotalPage">;

interface ReadingStart extends Partial<ReadingForm> {
  /** Now, when not given. */
  start?: number;
}

/** Begins a reading, the first or another one. The book takes on the form in which it is read now. */
export class StartReadingUseCase {
  constructor(
    private readonly updateBook: UpdateBookUseCase,
    private readonly notes: NoteRepo,
  ) {}

  /** Null when the book is gone. */
  call(
    bookKey: string,
    { start, ...form }: ReadingStart = {},
  ): Promise<KeyedRecord<string, BookModel> | null> {
    return this.notes.inTurn(async () => {
      const withoutReading = combineFiltersAnd([equals("bid", bookKey), equals("read_nth", 0)]);
      const notes = await this.notes.find({ filter: withoutReading });
      return this.updateBook.change(
        bookKey,
        (book) => {
          Object.assign(book, form, { curPage: 0 });
          const { nth } = book.newRead("READING", start);
          for (const { value } of notes) value.readNth = nth;
        },
        // Other devices do the same with the notes when they learn of the reading.
        { along: () => this.notes.prepare(notes) },
      );
    });
  }
}
