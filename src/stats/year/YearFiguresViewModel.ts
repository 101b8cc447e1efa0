import type { YearlyGoalModel } from "@/model/goals/YearlyGoalModel";
import { locate } from "@/platform/locator";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { BookDayRepo } from "@/storage/books/BookDayRepo";
import { YearlyGoalRepo } from "@/storage/goals/YearlyGoalRepo";

interface YearFigures {
  /** How many books were finished in each month; null until it is known. */
  counts: readonly number[] | null;
  goal: YearlyGoalModel | null;
}

/** How many books a year has, and how many it was to have. No book is opened for it. */
export class YearFiguresViewModel extends SummaryViewModel<YearFigures> {
  /** Without a year it is the present one, also after a New Year's Eve. */
  constructor(private readonly year?: number) {
    super({ counts: null, goal: null });
  }

  override start(): void {
    this.follow(locate(BookDayRepo).changes);
    this.follow(locate(YearlyGoalRepo).changes);
    this.followReadingDay();
    super.start();
  }

  protected async load(): Promise<YearFigures> {
    const year = this.year ?? new Date().getFullYear();
    const [counts, goal] = await Promise.all([
      locate(BookDayRepo).doneByMonth(year),
      locate(YearlyGoalRepo).get(String(year)),
    ]);
    return { counts, goal: goal?.value ?? null };
  }
}
