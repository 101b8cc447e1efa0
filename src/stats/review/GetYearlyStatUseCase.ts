import { type YearlyStatRow, yearReview } from "@/model/stats/yearReview";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { BookDayRepo } from "@/storage/books/BookDayRepo";
import { YearlyGoalRepo } from "@/storage/goals/YearlyGoalRepo";
import { LoadYearOfBooksUseCase } from "../year/LoadYearOfBooksUseCase";

/** The cards of a year in review. */
export class GetYearlyStatUseCase {
  constructor(
    private readonly loadBooks = locate(LoadYearOfBooksUseCase),
    private readonly days = locate(BookDayRepo),
    private readonly goals = locate(YearlyGoalRepo),
  ) {}

  async call(year: number): Promise<YearlyStatRow[]> {
    const [books, goal, readDays] = await Promise.all([
      this.loadBooks.call(year),
      this.goals.get(String(year)),
      this.days.readDays({ from: `${year}-01-01`, to: `${year}-12-31` }),
    ]);
    const { settings } = locate(SettingsBloc);
    return yearReview({ year, books, goal: goal?.value.goal ?? 0, readDays, settings });
  }
}
