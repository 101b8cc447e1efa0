import type { NoteEntry } from "@/model/notes/NoteEntry";
import type { NoteModel } from "@/model/notes/NoteModel";
import { locate } from "@/platform/locator";
import { DeleteNoteUseCase } from "@/storage/notes/DeleteNoteUseCase";
import { UpdateNoteUseCase } from "@/storage/notes/noteUseCases";
import { UNCHANGED } from "@/storage/SyncingRepo";
import type { TextKey } from "@/text/textKeys";
import { lookupText, translate } from "@/text/texts";
import { showLoadingWhile, tellIfFailing } from "@/ui/dialogs/dialogs";
import { showTypedNumberDeleteConfirmDialog } from "@/ui/sheets/showTypedNumberDeleteConfirmDialog";

/**
 * Changes the stored note, not the copy on the screen, which may be older; the lists follow. One that was deleted
 * meanwhile stays so.
 */
export function changeNote({ key }: NoteEntry, edit: (note: NoteModel) => unknown): Promise<boolean> {
  return tellIfFailing(() => locate(UpdateNoteUseCase).change(key, edit));
}

export function likeNote(entry: NoteEntry, isLiked: boolean): Promise<boolean> {
  return changeNote(entry, (note) => {
    note.like = isLiked;
  });
}

export function countNoteAsRead(entry: NoteEntry): Promise<boolean> {
  return changeNote(entry, (note) => {
    note.readCount++;
  });
}

export function resetReadCount(entry: NoteEntry): Promise<boolean> {
  return changeNote(entry, (note) => {
    if (note.readCount === 0) return UNCHANGED;
    note.readCount = 0;
  });
}

/** Asks first. Answers whether it was deleted. */
export async function deleteNote(entry: NoteEntry): Promise<boolean> {
  const isWanted = await confirmDeleting("notes.delete");
  return isWanted === true && showLoadingWhile(() => locate(DeleteNoteUseCase).call(entry));
}

export function confirmDeleting(title: TextKey): Promise<boolean | undefined> {
  return showTypedNumberDeleteConfirmDialog({
    title: translate(title),
    message: lookupText("deleteConfirmMessage"),
    messageWithNumber: lookupText("deleteConfirmMessageWithNumbers"),
  });
}
