import { dailyGoalOn, goalRatioOfDay } from "@/model/goals/dailyGoal";
import { hasReadOn } from "@/model/stats/dailyBookStats";
import { formatDayKey, readingDayEnd, readingDayKey } from "@/model/stats/readingDays";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { BookDayRepo, booksOn } from "@/storage/books/BookDayRepo";
import { BookRepo } from "@/storage/books/BookRepo";
import { GoalRepo } from "@/storage/goals/GoalRepo";
import { NoteRepo } from "@/storage/notes/NoteRepo";
import type { StripDay } from "@/ui/strips/DayCell";

/** What the strip of days shows of each of them. */
export class LoadStripDaysUseCase {
  constructor(
    private readonly days = locate(BookDayRepo),
    private readonly books = locate(BookRepo),
    private readonly notes = locate(NoteRepo),
    private readonly goals = locate(GoalRepo),
    private readonly settings = locate(SettingsBloc),
  ) {}

  /** Days that follow each other, the oldest first. */
  async call(days: readonly Date[]): Promise<StripDay[]> {
    const [first, last] = [days[0]!, days.at(-1)!];
    const range = { from: formatDayKey(first), to: formatDayKey(last) };
    const [keysByDay, books, notes, goals] = await Promise.all([
      this.days.booksByDay(["read", "touched"], range),
      this.books.find({ filter: booksOn(["read", "touched"], range) }),
      this.notes.readTimes({ start: first, end: readingDayEnd(last) }),
      this.goals.find(),
    ]);
    const bookOf = new Map(books.map((book) => [book.key, book]));
    const noted = new Set(notes.map(({ time }) => readingDayKey(time)));
    const { dailyStatBookTypes } = this.settings.settings;
    return days.map((day) => {
      const key = formatDayKey(day);
      const ofDay = (keysByDay.get(key) ?? []).flatMap((book) => bookOf.get(book) ?? []);
      const goal = dailyGoalOn(goals, day);
      return {
        day,
        hasActivity: noted.has(key) || hasReadOn(ofDay, day),
        goalRatio: goal ? goalRatioOfDay(goal, ofDay, day, dailyStatBookTypes) : 0,
      };
    });
  }
}
