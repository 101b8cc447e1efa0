/*
 * Builds the menu button of a group's page, from which the reader can rename the group, delete it
 * or open its display settings. The options of the sheet carry the functions themselves as values,
 * so a choice yields the very step to run with the kind and group of the page. Texts, use cases
 * and settings are all taken from the kind, which is how collections and series share this code.
 */
import { faTrashCan } from "@fortawesome/free-regular-svg-icons";
import { faEllipsisVertical, faPen, faSliders } from "@fortawesome/free-solid-svg-icons";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import type { GroupModel } from "@/storage/groups/GroupsWithBooksUseCase";
import { shortTitle } from "@/text/shortTitle";
import { lookupText, translate } from "@/text/texts";
import { showLoadingWhile, tellIfFailing } from "@/ui/dialogs/dialogs";
import { checkName } from "@/ui/fields/checkName";
import { showSnackMessage } from "@/ui/messages/showSnackMessage";
import type { ActionItem } from "@/ui/page/ActionButtons";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { showTextInputSheet } from "@/ui/sheets/showTextInputSheet";
import { showTypedNumberDeleteConfirmDialog } from "@/ui/sheets/showTypedNumberDeleteConfirmDialog";
import { openListDisplaySettings } from "../shelf/ListDisplaySettingsSheet";
import type { GroupKind } from "./GroupKind";

/**
 * A step may take fewer parameters, as showSettings does, and nobody uses what it resolves to.
 */
type Step<G extends GroupModel> = (kind: GroupKind<G>, group: KeyedRecord<string, G>) => Promise<unknown>;

/** What can be done with a collection or a series, as a button of its page. */
export function groupMenu<G extends GroupModel>(
  kind: GroupKind<G>,
  group: KeyedRecord<string, G>,
): ActionItem {
  return {
    icon: faEllipsisVertical,
    label: translate(`${kind.name}.menu`),
    onTap: async () => {
      const step = await showListPickerSheet<Step<G>>({
        title: lookupText("selectTask"),
        options: [
          { value: rename, title: translate(kind.renameText), icon: faPen },
          { value: confirmDelete, title: translate(`${kind.name}.delete.title`), icon: faTrashCan },
          { value: showSettings, title: translate(kind.options.title), icon: faSliders },
        ],
      });
      // Without a chosen step the tap ends here and nothing is changed.
      await step?.(kind, group);
    },
  };
}

async function rename<G extends GroupModel>(kind: GroupKind<G>, { key, value }: KeyedRecord<string, G>) {
  const typed = await showTextInputSheet({
    title: translate(kind.renameText),
    label: translate(`${kind.name}.inputName`),
    initialText: value.name,
    check: checkName(value.name),
  });
  // Only undefined stops the renaming; an empty text would pass this line.
  if (typed === undefined) return;
  await tellIfFailing(() =>
    locate(kind.update).change(key, (stored) => {
      // Sets the name on the record that the update hands over, not on the one the page holds.
      // Spaces at the ends go, so " To lend " is stored as "To lend".
      stored.name = typed.trim();
    }),
  );
}

async function confirmDelete<G extends GroupModel>(kind: GroupKind<G>, group: KeyedRecord<string, G>) {
  const isWanted = await showTypedNumberDeleteConfirmDialog({
    title: translate(`${kind.name}.delete.title`),
    message: translate(`${kind.name}.delete.desc`),
  });
  if (!isWanted) return;
  // The name for the message comes from the group passed in, so it is still at hand after the
  // record has been deleted.
  const isGone = await showLoadingWhile(() => locate(kind.delete).call(group));
  if (isGone) showSnackMessage(translate(`${kind.name}.deleted`, [shortTitle(group.value.name)]));
}

/**
 * Ignores the group: the options belong to the kind and are the same for each of its groups.
 */
async function showSettings<G extends GroupModel>({ options }: GroupKind<G>) {
  await openListDisplaySettings(options);
}
