import { faTrashCan } from "@fortawesome/free-regular-svg-icons";
import { faPen } from "@fortawesome/free-solid-svg-icons";
import type { GoalEntry } from "@/model/goals/dailyGoal";
import { locate } from "@/platform/locator";
import { lookupText, translate } from "@/text/texts";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import { pushPage } from "@/ui/navigation/navigator";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { showTypedNumberDeleteConfirmDialog } from "@/ui/sheets/showTypedNumberDeleteConfirmDialog";
import { DeleteDailyGoalsUseCase } from "./dailyGoalUseCases";

/** Lets the reader set a daily goal, or change or delete the one that he has. */
export async function showDailyGoalInput(present: GoalEntry | null): Promise<void> {
  if (!present?.value.goal) return openGoalInput(translate("goal.input.daily.title"), present);
  const editTitle = translate("goal.edit.daily.title");
  const task = await showListPickerSheet({
    title: lookupText("selectTask"),
    options: [
      { value: "edit", title: editTitle, icon: faPen },
      { value: "delete", title: translate("goal.delete.daily.title"), icon: faTrashCan },
    ],
  });
  if (task === "edit") await openGoalInput(editTitle, present);
  if (task === "delete") await confirmDeleteDailyGoals();
}

async function openGoalInput(title: string, present: GoalEntry | null): Promise<void> {
  const { condition: unit = "time", goal: value = 0 } = present?.value ?? {};
  await pushPage("goal_input", { title, unit, value });
}

async function confirmDeleteDailyGoals(): Promise<void> {
  const isWanted = await showTypedNumberDeleteConfirmDialog({
    title: translate("goal.delete.daily.title"),
    message: lookupText("deleteConfirmMessage"),
    messageWithNumber: lookupText("deleteConfirmMessageWithNumbers"),
  });
  if (isWanted) await tellIfFailing(() => locate(DeleteDailyGoalsUseCase).call());
}
