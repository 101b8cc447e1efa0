import { faComment, faCopy } from "@fortawesome/free-regular-svg-icons";
import { faEllipsisVertical, faRotateLeft, faTrashCan } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import type { NoteEntry } from "@/model/notes/NoteEntry";
import { notePlainText } from "@/model/notes/noteContent";
import { cleanSpaces } from "@/model/words";
import { useSettings } from "@/state/useSettings";
import { shortTitle } from "@/text/shortTitle";
import { lookupText, translate } from "@/text/texts";
import { IconTapButton } from "@/ui/buttons/IconTapButton";
import { CardBox } from "@/ui/cards/CardBox";
import { NoteItemHeader } from "@/ui/headers/NoteItemHeader";
import { LikeToggleButton } from "@/ui/motion/LikeToggleButton";
import { RollingNumber } from "@/ui/motion/RollingNumber";
import { TapCountButton } from "@/ui/motion/TapCountButton";
import { pushPage } from "@/ui/navigation/navigator";
import { NoteInlineImage } from "@/ui/pictures/NoteInlineImage";
import { ShareBackgroundButton } from "@/ui/pictures/ShareBackgroundButton";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { copyNoteText } from "../actions/copyNoteText";
import { countNoteAsRead, deleteNote, likeNote, resetReadCount } from "../actions/noteActions";
import { writeComment } from "../actions/noteComments";
import { ShareBackgroundView } from "../share/ShareBackgroundView";
import { noteBackgroundFor } from "../share/shareBackgrounds";
import { shareNote } from "../share/shareNote";
import { formatNoteTime } from "./formatNoteTime";
import styles from "./NoteCard.module.css";
import { NoteComment } from "./NoteComment";
import { NotePreview } from "./NotePreview";

interface NoteCardProps {
  note: NoteEntry;
  /** For lists of notes from many books. */
  showsBook: boolean;
}

/** A note in a list, with all that can be done with it. A tap opens it in the editor. */
export function NoteCard({ note: entry, showsBook }: NoteCardProps) {
  const settings = useSettings();
  const note = entry.value;
  const { book, images, contentQuill, readCount, like, comments } = note;
  const [background] = useState(() => noteBackgroundFor(settings));
  const words = cleanSpaces(notePlainText(contentQuill));
  return (
    <article className={styles.note}>
      <CardBox
        className={styles.card}
        radius={10}
        shadowOpacity={0.05}
        label={shortTitle(words) || translate("notes.edit")}
        onTap={() => book && pushPage("note_edit", { book, note: entry })}
      >
        <NoteItemHeader
          note={note}
          dateText={settings.noteViewShowDate ? formatNoteTime(note.createdAt, settings) : ""}
          showsBook={showsBook}
          settings={settings}
        />
        <div className={styles.content}>
          {images.map((path) => (
            <NoteInlineImage key={path} path={path} />
          ))}
          {words && <NotePreview content={contentQuill} lines={settings.noteMaxPreviewLines} />}
        </div>
        <p className={styles.readCount} data-shown={readCount > 0 || undefined}>
          <RollingNumber value={readCount} /> {translate("notes.readCount.count", { count: readCount })}
        </p>
        <div className={styles.actions}>
          <TapCountButton
            count={readCount}
            label={translate("notes.readCount.add")}
            onChange={() => countNoteAsRead(entry)}
          />
          <LikeToggleButton
            isLiked={like}
            label={translate("notes.like")}
            onChange={(isLiked) => likeNote(entry, isLiked)}
          />
          <IconTapButton
            icon={faCopy}
            label={lookupText("copy")}
            color="var(--text-faint)"
            onTap={() => copyNoteText(note)}
          />
          <IconTapButton
            icon={faComment}
            label={translate("notes.comment.add")}
            color="var(--text-faint)"
            onTap={() => writeComment(entry)}
          />
          <span className={styles.gap} />
          <ShareBackgroundButton isDark={background.isDark} onTap={() => shareNote(note, background)}>
            <ShareBackgroundView background={background} />
          </ShareBackgroundButton>
          <IconTapButton
            icon={faEllipsisVertical}
            label={translate("notes.menu")}
            color="var(--text-faint)"
            onTap={() => showNoteMenu(entry)}
          />
        </div>
      </CardBox>
      {comments.map((comment) => (
        <NoteComment key={comment.createdAt} note={entry} comment={comment} />
      ))}
    </article>
  );
}

async function showNoteMenu(note: NoteEntry): Promise<void> {
  const run = await showListPickerSheet({
    title: lookupText("selectTask"),
    options: [
      { value: resetReadCount, title: translate("notes.readCount.reset"), icon: faRotateLeft },
      { value: deleteNote, title: translate("notes.delete.menu"), icon: faTrashCan },
    ],
  });
  await run?.(note);
}
