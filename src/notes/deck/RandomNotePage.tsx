import { faHeart as faHeartOutline } from "@fortawesome/free-regular-svg-icons";
import {
  faCheck,
  faDownload,
  faHeart,
  faPen,
  faQuestion,
  type IconDefinition,
} from "@fortawesome/free-solid-svg-icons";
import { useRef, useState } from "react";
import type { NoteEntry } from "@/model/notes/NoteEntry";
import { useSettings } from "@/state/useSettings";
import { lookupText, translate } from "@/text/texts";
import { PopButton } from "@/ui/buttons/PopButton";
import { TapArea } from "@/ui/buttons/TapArea";
import { Icon } from "@/ui/icons/Icon";
import { pushPage } from "@/ui/navigation/navigator";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { usePage } from "@/ui/navigation/useRoute";
import { countNoteAsRead, likeNote } from "../actions/noteActions";
import { noteBackgroundFor } from "../share/shareBackgrounds";
import { shareNote } from "../share/shareNote";
import { NoteDeck, type NoteDeckHandle } from "./NoteDeck";
import type { DrawNote } from "./openRandomNotes";
import styles from "./RandomNotePage.module.css";
import { useNote } from "./useNote";

declare module "@/ui/navigation/screens" {
  interface Screens {
    /** Open it by `openRandomNotes`. */
    note_random: { args: { notes: readonly NoteEntry[]; draw: DrawNote } };
  }
}

/** What the reader once wrote down, card by card, in no order. */
export default function RandomNotePage({ notes, draw }: ScreenArgs<"note_random">) {
  const page = usePage<"note_random">();
  const settings = useSettings();
  const deck = useRef<NoteDeckHandle>(null);
  const [top, setTop] = useState(notes[0]!);
  const [isDragging, setIsDragging] = useState(false);
  const note = useNote(top);
  const { like, readCount, book } = note.value;

  const button = (icon: IconDefinition, label: string, onTap: () => unknown, color = "var(--text-faint)") => (
    <TapArea className={styles.button} style={{ background: color }} aria-label={label} onTap={onTap}>
      <Icon icon={icon} size={24} />
    </TapArea>
  );
  return (
    <div className={styles.page}>
      <QuestionMarks />
      <div className={styles.bar}>
        <PopButton backgroundOpacity={0} />
      </div>
      <h1 id={page.titleId} className={styles.title}>
        {translate("randomNote.title")}
      </h1>
      <NoteDeck
        ref={deck}
        notes={notes}
        draw={draw}
        onDrag={setIsDragging}
        onNext={(gone, next) => {
          setTop(next);
          void countNoteAsRead(gone);
        }}
      />
      <div className={styles.buttons} data-away={isDragging || undefined} inert={isDragging}>
        {button(
          like ? faHeart : faHeartOutline,
          translate("notes.like"),
          () => likeNote(note, !like),
          like ? "#f44336" : undefined,
        )}
        {button(faDownload, translate("notes.share"), () =>
          shareNote(note.value, noteBackgroundFor(settings)),
        )}
        {button(faPen, lookupText("edit"), () => book && pushPage("note_edit", { book, note }))}
        {button(
          faCheck,
          lookupText("next"),
          () => deck.current!.swipeNext(),
          readCount > 0 ? "var(--primary)" : undefined,
        )}
      </div>
    </div>
  );
}

/** From the upper corners, which the cards leave free. */
const MARKS = [
  { opacity: 0.2, size: 120, insetBlockStart: 50, insetInlineEnd: 80 },
  { opacity: 0.1, size: 50, insetBlockStart: 50, insetInlineEnd: 40 },
  { opacity: 0.1, size: 80, insetBlockStart: 0, insetInlineEnd: 120 },
  { opacity: 0.05, size: 200, insetBlockStart: 30, insetInlineStart: 50 },
  { opacity: 0.2, size: 100, insetBlockStart: 120, insetInlineStart: 0 },
  { opacity: 0.1, size: 50, insetBlockStart: 0, insetInlineStart: 100 },
];

/** Behind the cards, turned anew each time the page opens. */
function QuestionMarks() {
  const [turns] = useState(() => MARKS.map(() => `${Math.random() * 90 - 45}deg`));
  return MARKS.map(({ size, ...place }, index) => (
    <span key={turns[index]} className={styles.mark} style={{ ...place, rotate: turns[index] }}>
      <Icon icon={faQuestion} size={size} />
    </span>
  ));
}
