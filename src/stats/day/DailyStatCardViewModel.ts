import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { BookDayRepo } from "@/storage/books/BookDayRepo";
import { GoalRepo } from "@/storage/goals/GoalRepo";
import { GetDailyGoalProgressUseCase, type GoalProgress } from "../goals/GetDailyGoalProgressUseCase";

/** What was read today. */
export class DailyStatCardViewModel extends SummaryViewModel<{ today: GoalProgress | null }> {
  constructor(private readonly getProgress = locate(GetDailyGoalProgressUseCase)) {
    super({ today: null });
  }

  override start(): void {
    this.follow(locate(BookDayRepo).changes);
    this.follow(locate(GoalRepo).changes);
    this.followSettings(() => locate(SettingsBloc).settings.dailyStatBookTypes);
    this.followReadingDay();
    super.start();
  }

  protected async load() {
    return { today: await this.getProgress.call(new Date()) };
  }
}
