/*
 * Asks for a number of books in a sheet and stores it as the goal of the year, with the year as
 * text for its key.
 */
import { YearlyGoalModel } from "@/model/goals/YearlyGoalModel";
import { locate } from "@/platform/locator";
import { YearlyGoalRepo } from "@/storage/goals/YearlyGoalRepo";
import { translate } from "@/text/texts";
import { parseIntLenient } from "@/text/typedNumbers";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import { showTextInputSheet } from "@/ui/sheets/showTextInputSheet";

export class SetYearlyGoalUseCase {
  constructor(private readonly goals = locate(YearlyGoalRepo)) {}

  async call(year: number, goal: number): Promise<void> {
    const key = String(year);
    // Tries to alter an existing record first; a falsy result leads to a new one under the same
    // key.
    const changed = await this.goals.change(key, (record) => {
      record.goal = goal;
    });
    if (!changed) await this.goals.addNew(new YearlyGoalModel(year, goal), { key });
  }
}

/** Asks how many books the reader wants to finish in a year. With 0, there is no goal any more. */
export async function askForYearlyGoal(year: number, present: number): Promise<void> {
  const typed = await showTextInputSheet({
    title: translate("goal.yearly.title", [String(year)]),
    header: translate("goal.bookCount.subtitle"),
    initialText: present > 0 ? String(present) : "",
    keyboard: "whole",
    isCentered: true,
  });
  // Null leaves the stored goal as it is. The test is against null because 0 is an answer too and
  // has to be written.
  const goal = parseIntLenient(typed);
  if (goal !== null) await tellIfFailing(() => new SetYearlyGoalUseCase().call(year, goal));
}
