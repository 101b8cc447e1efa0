import { faEllipsisVertical } from "@fortawesome/free-solid-svg-icons";
import { lookupText, translate, translateCount } from "@/text/texts";
import { useBackGuard } from "@/ui/navigation/useRoute";
import { useViewModel } from "@/ui/useViewModel";
import { BookSelection } from "./BookSelection";
import { type SelectionTask, selectionTasks } from "./selectionTasks";
import { showSelectionTasks } from "./showSelectionTasks";

/**
 * Lets the reader select books on a page: a long press begins it, going back ends it. Gives what the page's `BookItemsView`
 * needs for it, and what the page's frame shows in the meantime.
 */
export function useBookSelection(tasks: readonly SelectionTask[] = selectionTasks) {
  const [{ keys }, selection] = useViewModel(() => new BookSelection());

  function endInstead(): boolean {
    selection.end();
    return false;
  }
  useBackGuard(keys && endInstead);

  return {
    ofItems: {
      selectedKeys: keys,
      onTap: keys && selection.toggle,
      onLongPress: selection.toggleMode,
    },
    ofFrame: keys && {
      subtitle:
        keys.size > 0 ? translateCount("books.selectedCount", keys.size) : translate("books.selectedEmpty"),
      backLabel: lookupText("cancel"),
      actions: [
        {
          icon: faEllipsisVertical,
          label: translate("books.selectedActions.open"),
          onTap: () => showSelectionTasks(selection, tasks),
        },
      ],
    },
  };
}
