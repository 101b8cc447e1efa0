/*
 * Draws what stands on the card of a shared note: pictures first, then the words, then a foot with
 * the source and the logo. The look decides colour and size, while the settings decide which lines
 * of the foot appear. The background itself is not drawn here.
 */
import type { CSSProperties } from "react";
import type { NoteModel } from "@/model/notes/NoteModel";
import { notePlainText } from "@/model/notes/noteContent";
import { pageRangeText, percentRangeText, showNotePercentFor } from "@/model/notes/notePosition";
import { useSettings } from "@/state/useSettings";
import { NoteInlineImage } from "@/ui/pictures/NoteInlineImage";
import { NoteText } from "../text/NoteText";
import { useNoteTextStyle } from "../text/useNoteTextStyle";
import styles from "./NoteShareContent.module.css";
import type { ShareLook } from "./ShareCard";
import { ShareLogo } from "./ShareLogo";

interface NoteShareContentProps {
  note: NoteModel;
  look: ShareLook;
}

/** A note as it is shared: its pictures and words, and what it is from. */
export function NoteShareContent({ note, look }: NoteShareContentProps) {
  const settings = useSettings();
  const { isDark } = look.background;
  // Reaches the content by several ways that must agree: the text style, the words, the --scale
  // variable for the stylesheet, and the logo, which is 120 wide at a scale of 1.5.
  const { scale } = look;
  const color = isDark ? "#fff" : "#000";
  // The book can be absent, so its title and authors are read with care below. A page of 0 leaves
  // out the whole line of the position, percentage included.
  const { book, page, pageEnd, pageType, totalPage } = note;
  const position = { pageType, total: totalPage, start: page, end: pageEnd };
  // False when the settings show no percentage for this kind of page; then the brackets are left
  // out too.
  const percent = showNotePercentFor(settings, pageType) && percentRangeText(position);
  const { noteShareShowTitle, noteShareShowAuthor, noteShareShowPage, noteShareShowLogo } = settings;
  return (
    <div
      className={styles.content}
      data-dark={isDark || undefined}
      style={{ ...useNoteTextStyle({ color, scale }), "--scale": scale } as CSSProperties}
    >
      {note.images.map((path) => (
        <NoteInlineImage key={path} path={path} />
      ))}
      {notePlainText(note.contentQuill).trim() && (
        <NoteText content={note.contentQuill} color={color} scale={scale} />
      )}
      <div className={styles.foot}>
        <div className={styles.source}>
          {noteShareShowTitle && (
            <p className={styles.title}>
              <bdi>{book?.value.title}</bdi>
            </p>
          )}
          {noteShareShowAuthor && (
            <p className={styles.authors}>
              <bdi>{book?.value.authors.join(", ")}</bdi>
            </p>
          )}
          {noteShareShowPage && page !== 0 && (
            <p className={styles.page}>
              {pageRangeText(position, settings.percentWithDecimalPoints)}
              {percent && ` (${percent})`}
            </p>
          )}
        </div>
        {noteShareShowLogo && <ShareLogo size={80 * scale} isDark={isDark} />}
      </div>
    </div>
  );
}
