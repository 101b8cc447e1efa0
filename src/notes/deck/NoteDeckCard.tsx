import type { NoteEntry } from "@/model/notes/NoteEntry";
import { useSettings } from "@/state/useSettings";
import { NoteItemHeader } from "@/ui/headers/NoteItemHeader";
import { NoteInlineImage } from "@/ui/pictures/NoteInlineImage";
import { formatNoteTime } from "../lists/formatNoteTime";
import { NoteText } from "../text/NoteText";
import styles from "./NoteDeckCard.module.css";
import { useNote } from "./useNote";

/** A whole note on a card. */
export function NoteDeckCard({ note: drawn }: { note: NoteEntry }) {
  const settings = useSettings();
  const { value: note } = useNote(drawn);
  return (
    <article className={styles.card}>
      <NoteItemHeader
        note={note}
        dateText={settings.noteViewShowDate ? formatNoteTime(note.createdAt, settings) : ""}
        showsBook
        settings={settings}
      />
      <div className={styles.content}>
        {note.images.map((path) => (
          <NoteInlineImage key={path} path={path} />
        ))}
        <NoteText content={note.contentQuill} />
      </div>
    </article>
  );
}
