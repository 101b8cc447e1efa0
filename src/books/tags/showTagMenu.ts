/*
 * Offers two changes to a tag and runs the chosen one through its use case while a loading dialog
 * shows. Each path answers the name that holds from then on: the new one, an empty one after
 * removal, or the old one when the reader backs out or the use case reports no success.
 */
import { faTrashCan } from "@fortawesome/free-regular-svg-icons";
import { faPen } from "@fortawesome/free-solid-svg-icons";
import { tagName } from "@/model/groups/tagName";
import { locate } from "@/platform/locator";
import { RemoveTagUseCase, RenameTagUseCase } from "@/storage/names/tagUseCases";
import { lookupText, translate } from "@/text/texts";
import { showLoadingWhile } from "@/ui/dialogs/dialogs";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { showTextInputSheet } from "@/ui/sheets/showTextInputSheet";
import { showTypedNumberDeleteConfirmDialog } from "@/ui/sheets/showTypedNumberDeleteConfirmDialog";

/** Lets the reader rename a tag or take it off all books. Answers its name afterwards, which is empty when it is gone. */
export async function showTagMenu(tag: string): Promise<string> {
  const change = await showListPickerSheet({
    title: lookupText("selectTask"),
    options: [
      {
        value: renameTag,
        title: translate("tags.batchEdit.title"),
        subtitle: translate("tags.batchEdit.desc", [tag]),
        icon: faPen,
      },
      {
        value: removeTag,
        title: translate("tags.batchDelete.title"),
        subtitle: translate("tags.batchDelete.desc", [tag]),
        icon: faTrashCan,
      },
    ],
  });
  // The options carry the functions themselves as values, so the choice can be called directly.
  return change ? change(tag) : tag;
}

async function renameTag(tag: string): Promise<string> {
  const typed = await showTextInputSheet({
    title: translate("tags.batchEdit.title"),
    header: translate("tags.batchEdit.desc", [tag]),
    initialText: tag,
  });
  // A dismissed sheet turns into an empty name here, and the check below then leaves without
  // calling the use case.
  const name = tagName(typed ?? "");
  if (name === "" || name === tag) return tag;
  // The new name goes first and the old one second. Both are strings, so the compiler wouldn't
  // notice a swap.
  const isDone = await showLoadingWhile(() => locate(RenameTagUseCase).call(name, tag));
  return isDone ? name : tag;
}

async function removeTag(tag: string): Promise<string> {
  const isWanted = await showTypedNumberDeleteConfirmDialog({
    title: translate("tags.batchDelete.title"),
    message: lookupText("deleteConfirmMessage"),
    messageWithNumber: lookupText("deleteConfirmMessageWithNumbers"),
  });
  // Without the confirmation `&&` stops before the use case, and the old name is kept.
  const isDone = isWanted && (await showLoadingWhile(() => locate(RemoveTagUseCase).call(tag)));
  return isDone ? "" : tag;
}
