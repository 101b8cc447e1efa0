import { faEllipsisVertical, faPen, faTrashCan } from "@fortawesome/free-solid-svg-icons";
import type { NoteCommentModel } from "@/model/notes/NoteCommentModel";
import type { NoteEntry } from "@/model/notes/NoteEntry";
import { useSettings } from "@/state/useSettings";
import { lookupText, translate } from "@/text/texts";
import { IconTapButton } from "@/ui/buttons/IconTapButton";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { deleteComment, writeComment } from "../actions/noteComments";
import { formatNoteTime } from "./formatNoteTime";
import styles from "./NoteCard.module.css";

interface NoteCommentProps {
  note: NoteEntry;
  comment: NoteCommentModel;
}

/** What the reader thought of a note later. */
export function NoteComment({ note, comment }: NoteCommentProps) {
  async function showMenu(): Promise<void> {
    const run = await showListPickerSheet({
      title: lookupText("selectTask"),
      options: [
        { value: writeComment, title: lookupText("edit"), icon: faPen },
        { value: deleteComment, title: lookupText("delete"), icon: faTrashCan },
      ],
    });
    await run?.(note, comment);
  }

  return (
    <div className={styles.comment}>
      <p dir="auto">{comment.content}</p>
      <div className={styles.commentFoot}>
        <span>{formatNoteTime(comment.createdAt, useSettings())}</span>
        <IconTapButton
          icon={faEllipsisVertical}
          label={translate("notes.comment.menu")}
          color="var(--text-faint)"
          onTap={showMenu}
        />
      </div>
    </div>
  );
}
