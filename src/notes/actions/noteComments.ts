import { NoteCommentModel } from "@/model/notes/NoteCommentModel";
import type { NoteEntry } from "@/model/notes/NoteEntry";
import { translate } from "@/text/texts";
import { showCommentInputSheet } from "@/ui/sheets/showCommentInputSheet";
import { changeNote, confirmDeleting } from "./noteActions";

/** Lets the reader write a comment on a note, or change the given one. */
export async function writeComment(entry: NoteEntry, comment?: NoteCommentModel): Promise<void> {
  const hint = translate("notes.comment.hint");
  const content = await showCommentInputSheet({ hint, initialText: comment?.content });
  if (!content?.trim()) return;
  const written = new NoteCommentModel({ createdAt: comment?.createdAt, updatedAt: Date.now(), content });
  await changeNote(entry, ({ comments }) => {
    const index = comments.findIndex(({ createdAt }) => createdAt === written.createdAt);
    if (index < 0) comments.push(written);
    else comments[index] = written;
  });
}

export async function deleteComment(entry: NoteEntry, { createdAt }: NoteCommentModel): Promise<void> {
  if (!(await confirmDeleting("notes.comment.delete.title"))) return;
  await changeNote(entry, (note) => {
    note.comments = note.comments.filter((comment) => comment.createdAt !== createdAt);
  });
}
