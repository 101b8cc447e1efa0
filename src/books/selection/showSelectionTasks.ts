/*
 * Shows the tasks in a picker sheet and runs the chosen one with the selected keys. Closing the
 * sheet without a choice does nothing, and an empty selection leads to a message instead of a
 * task.
 */
import { lookupText, translate } from "@/text/texts";
import { showMessageDialog } from "@/ui/dialogs/dialogs";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import type { BookSelection } from "./BookSelection";
import type { SelectionTask } from "./selectionTasks";

/** Lets the reader choose what to do with the selected books, and does it. */
export async function showSelectionTasks(
  selection: BookSelection,
  tasks: readonly SelectionTask[],
): Promise<void> {
  const task = await showListPickerSheet({
    title: lookupText("selectTask"),
    options: tasks.map((each) => ({
      value: each,
      title: translate(each.title),
      subtitle: each.description && translate(each.description),
      icon: each.icon,
    })),
  });
  if (!task) return;
  // Read after the choice, not before: books deleted while the sheet was open have left the
  // selection by now.
  const keys = [...(selection.state.keys ?? [])];
  if (keys.length === 0) showMessageDialog(translate("books.selectedActions.emptyAlert"));
  else await task.run(keys, selection);
}
