import type { BookReadEntry } from "@/model/stats/bookEntries";
import { isSameReadingDay, readingDayStart } from "@/model/stats/readingDays";
import { sumOf } from "@/model/stats/readingTallies";
import { doneReadsIn } from "@/model/stats/yearEntries";
import type { Unsubscribe } from "@/platform/EventStream";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { AppEventBus, ReadSessionEventBus } from "@/state/eventBuses";
import { SettingsBloc } from "@/state/SettingsBloc";
import { BookDayRepo } from "@/storage/books/BookDayRepo";
import { BookRepo } from "@/storage/books/BookRepo";
import { YearlyGoalRepo } from "@/storage/goals/YearlyGoalRepo";
import { LoadYearOfBooksUseCase } from "../year/LoadYearOfBooksUseCase";
import { GetDailyGoalProgressUseCase, type GoalProgress, goalRatio } from "./GetDailyGoalProgressUseCase";

declare module "@/state/eventBuses" {
  interface AppEvents {
    dailyGoalReached: { progress: GoalProgress };
    yearlyGoalReached: { ratio: number; reads: BookReadEntry[] };
  }
}

/** Congratulates the reader on a goal that he has reached: once for each day, and once for each year. */
export class GoalWatcher {
  private checked: Promise<void> = Promise.resolve();
  private readonly stops: Unsubscribe[];

  constructor(
    private readonly settings = locate(SettingsBloc),
    private readonly events = locate(AppEventBus),
  ) {
    this.stops = [
      locate(ReadSessionEventBus).listen(() => this.check(() => this.checkDay())),
      locate(BookRepo).readEndEvents.listen(() => {
        this.check(() => this.checkDay());
        this.check(() => this.checkYear());
      }),
    ];
  }

  dispose(): Promise<void> {
    for (const stop of this.stops) stop();
    return this.checked;
  }

  /** One after the other, so that none is told twice. */
  private check(look: () => Promise<void>): void {
    this.checked = this.checked.then(look).catch((error) => logError("A goal can't be checked", error));
  }

  private async checkDay(): Promise<void> {
    const { dailyGoalCongrats, lastDailyCongratsTs } = this.settings.settings;
    const now = new Date();
    if (!dailyGoalCongrats || isSameReadingDay(lastDailyCongratsTs, now)) return;
    const progress = await locate(GetDailyGoalProgressUseCase).call(now);
    if (goalRatio(progress) < 1) return;
    this.events.send({ type: "dailyGoalReached", progress });
    this.settings.setUnsaved("lastDailyCongratsTs", readingDayStart(now).getTime());
    await this.settings.update();
  }

  private async checkYear(): Promise<void> {
    const { yearlyGoalCongrats, lastYearlyCongratsTs } = this.settings.settings;
    const now = new Date();
    const year = now.getFullYear();
    if (!yearlyGoalCongrats || new Date(lastYearlyCongratsTs).getFullYear() === year) return;
    const goal = (await locate(YearlyGoalRepo).get(String(year)))?.value.goal ?? 0;
    if (goal <= 0) return;
    const ratio = sumOf(await locate(BookDayRepo).doneByMonth(year), (count) => count) / goal;
    if (ratio < 1) return;
    const books = await locate(LoadYearOfBooksUseCase).call(year);
    this.events.send({
      type: "yearlyGoalReached",
      ratio,
      reads: doneReadsIn(books, year, { order: "byReadEndDesc" }),
    });
    this.settings.setUnsaved("lastYearlyCongratsTs", now.getTime());
    await this.settings.update();
  }
}
