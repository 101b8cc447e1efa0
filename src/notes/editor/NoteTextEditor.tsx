import { useEffectEvent, useLayoutEffect, useRef } from "react";
import { translate } from "@/text/texts";
import textStyles from "../text/NoteText.module.css";
import { useNoteTextStyle } from "../text/useNoteTextStyle";
import { type DocumentEvents, NoteDocument } from "./NoteDocument";
import styles from "./NoteTextEditor.module.css";

interface NoteTextEditorProps extends DocumentEvents {
  /** The document that it begins with. */
  content: string;
  /** Hands over the document that is written from now on, and nothing once it is gone. */
  onOpen: (document: NoteDocument | null) => void;
}

/** Where a note is written. */
export function NoteTextEditor({ content, onOpen, ...events }: NoteTextEditorProps) {
  const place = useRef<HTMLDivElement>(null);
  const open = useEffectEvent(() => {
    // The editor's elements are its own: React must not find them where it draws.
    const element = place.current!.appendChild(document.createElement("div"));
    const note = new NoteDocument(element, content, events);
    element.firstElementChild!.classList.add(textStyles.text!);
    onOpen(note);
    return () => {
      onOpen(null);
      note.dispose();
    };
  });
  useLayoutEffect(() => open(), []);

  return (
    <div
      ref={place}
      className={styles.editor}
      style={useNoteTextStyle()}
      data-hint={translate("notes.emptyHint")}
      onCompositionStart={({ currentTarget }) => {
        currentTarget.dataset.composing = "true";
      }}
      onCompositionEnd={({ currentTarget }) => {
        delete currentTarget.dataset.composing;
      }}
    />
  );
}
