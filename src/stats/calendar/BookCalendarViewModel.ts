/*
 * Holds the month on show and the books of its days. A change of month puts up empty days first
 * and then loads. Changes of book days, of notes and of the calendar's rule are followed as well.
 */
import { type BookCalendarDay, daysOfMonth } from "@/model/stats/bookCalendar";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { BookDayRepo } from "@/storage/books/BookDayRepo";
import { NoteRepo } from "@/storage/notes/NoteRepo";
import { LoadCalendarMonthUseCase } from "./LoadCalendarMonthUseCase";

interface BookCalendarState {
  /** The first day of the month that is shown. */
  month: Date;
  days: readonly BookCalendarDay[];
}

/**
 * Local midnight of the first day, so two dates of the same month give equal times and can be
 * compared.
 */
const firstOf = (date: Date) => new Date(date.getFullYear(), date.getMonth());
const emptyDays = (month: Date) => daysOfMonth(month).map((date) => ({ date, entries: [] }));

export class BookCalendarViewModel extends SummaryViewModel<BookCalendarState> {
  constructor(
    month: Date = new Date(),
    private readonly loadMonth = locate(LoadCalendarMonthUseCase),
  ) {
    super({ month: firstOf(month), days: emptyDays(month) });
  }

  override start(): void {
    this.follow(locate(BookDayRepo).changes);
    this.follow(locate(NoteRepo).changes);
    const { settings } = locate(SettingsBloc);
    // Just the settings that decide which books stand on a day; those of mere looks need no new
    // load.
    this.followSettings(() => [settings.calendarWhenToShow, settings.calendarWhenToShowLoggedDetail]);
    super.start();
  }

  /** Its days stand there at once, and their books as soon as they are known. */
  showMonth(date: Date): void {
    const month = firstOf(date);
    // Choosing the present month again would otherwise blank its covers for nothing.
    if (month.getTime() === this.state.month.getTime()) return;
    this.setState({ month, days: emptyDays(month) });
    void this.reload();
  }

  protected async load() {
    return { days: await this.loadMonth.call(this.state.month, locate(SettingsBloc).settings) };
  }
}
