import type { GoalModel } from "./GoalModel";

/** What one reading came to on one day. */
export interface DayAmounts {
  pages: number;
  /** Of the whole book. */
  percent: number;
  seconds: number;
  finishedToday: boolean;
}

/** How far the readings of a day have come toward a goal, in the goal's unit. */
export function goalProgressValue(day: readonly DayAmounts[], goal: GoalModel | null): number {
  const sum = (amountOf: (amounts: DayAmounts) => number) =>
    day.reduce((total, amounts) => total + amountOf(amounts), 0);
  switch (goal?.condition) {
    case "time":
      return sum(({ seconds }) => seconds);
    case "page":
      return sum(({ pages }) => pages);
    case "percent":
      return sum(({ percent }) => percent);
    case "bookCount":
      return sum(({ finishedToday }) => (finishedToday ? 1 : 0));
    default:
      return 0;
  }
}
