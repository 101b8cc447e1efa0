/*
 * Collects what the calendar needs for one month and lets fillMonth place it on the days. The
 * storage is asked for books that may belong to the month, then, if the rule counts notes, for the
 * notes of just those books. The books are therefore found first.
 */
import type { BookEntry } from "@/model/books/BookEntry";
import { type BookCalendarDay, type CalendarRule, daysOfMonth, fillMonth } from "@/model/stats/bookCalendar";
import { formatDayKey, readingDayEnd } from "@/model/stats/readingDays";
import { locate } from "@/platform/locator";
import { booksOn } from "@/storage/books/BookDayRepo";
import { BookRepo } from "@/storage/books/BookRepo";
import { NoteRepo } from "@/storage/notes/NoteRepo";
import {
  combineFiltersAnd,
  combineFiltersOr,
  greater,
  inList,
  less,
  type RecordFilter,
} from "@/storage/RecordFilter";

/** The days of a month, each with the books that stand on it by the reader's rule. */
export class LoadCalendarMonthUseCase {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly notes = locate(NoteRepo),
  ) {}

  async call(month: Date, rule: CalendarRule): Promise<BookCalendarDay[]> {
    const days = daysOfMonth(month);
    // The range runs to the end of the last reading day, not to its midnight.
    const [first, last] = [days[0]!, readingDayEnd(days.at(-1)!)];
    const activeThen = booksOn(["read", "touched", "done"], {
      from: formatDayKey(first),
      // The date of an end after midnight is that of the next day.
      to: formatDayKey(last),
    });
    const isFinishedOnly = rule.calendarWhenToShow === "endDate";
    // Finds books whose span from first start to last end touches the month. One read from 28
    // March to 3 May is found for April even without any activity in it.
    const openThen = combineFiltersAnd([
      less("first_read_start_date", last.getTime(), { orEqual: true }),
      greater("last_read_end_date", first.getTime(), { orEqual: true }),
    ]);
    // When only ends count, an open span adds nothing, so days with activity are enough.
    const filter = isFinishedOnly ? activeThen : combineFiltersOr([activeThen, openThen]);
    const books = await this.books.find({ filter });
    return fillMonth({ month, books, notes: await this.notesOf(books, rule, { first, last }), rule });
  }

  private async notesOf(
    books: readonly BookEntry[],
    { calendarWhenToShow, calendarWhenToShowLoggedDetail }: CalendarRule,
    { first, last }: { first: Date; last: Date },
  ) {
    // Spares the query when notes cannot put a book on a day.
    if (calendarWhenToShow !== "loggedDate" || !calendarWhenToShowLoggedDetail.includes("note")) return [];
    const written: RecordFilter[] = [
      greater("created_at", first.getTime(), { orEqual: true }),
      less("created_at", last.getTime(), { orEqual: true }),
      inList(
        "bid",
        books.map(({ key }) => key),
      ),
    ];
    return (await this.notes.find({ filter: combineFiltersAnd(written) })).map(({ value }) => value);
  }
}
