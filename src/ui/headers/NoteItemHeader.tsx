import type { CSSProperties } from "react";
import type { NoteModel } from "@/model/notes/NoteModel";
import { Icon } from "../icons/Icon";
import { noteTypeColor, noteTypeIcon, noteTypeLabel } from "../icons/noteTypeLook";
import { BookCoverImage } from "../pictures/BookCoverImage";
import { CutText } from "../words/CutText";
import styles from "./NoteItemHeader.module.css";
import { type PageRangeSettings, PageRangeText } from "./PageRangeText";

interface NoteItemHeaderProps {
  note: NoteModel;
  /** When the note was made, as the reader writes dates; empty to leave it out. */
  dateText: string;
  /** For lists of notes from many books. */
  showsBook: boolean;
  /** The reader's settings. */
  settings: PageRangeSettings;
}

/** The top of a note's card. Its ribbon reaches a little over the card's edge. */
export function NoteItemHeader({ note, dateText, showsBook, settings }: NoteItemHeaderProps) {
  const { page, pageEnd, pageType, totalPage } = note;
  const position = { pageType, total: totalPage, start: page, end: pageEnd };
  return (
    <div className={styles.header}>
      {showsBook ? <BookAndType note={note} /> : <TypeRibbon type={note.type} />}
      <div className={styles.place}>
        <bdi>{dateText}</bdi>
        {page !== 0 && <PageRangeText position={position} settings={settings} />}
      </div>
    </div>
  );
}

function BookAndType({ note }: { note: NoteModel }) {
  const book = note.book?.value;
  return (
    <div className={styles.book}>
      <BookCoverImage path={book?.image ?? ""} width={50} />
      <div className={styles.words}>
        <CutText lines={2} className={styles.title}>
          {book?.title ?? ""}
        </CutText>
        <CutText lines={2} className={styles.authors}>
          {book?.authors.join(", ") ?? ""}
        </CutText>
        <TypeRibbon type={note.type} />
      </div>
    </div>
  );
}

function TypeRibbon({ type }: { type: string }) {
  return (
    <span className={styles.ribbon} style={{ "--type": noteTypeColor(type) } as CSSProperties}>
      <Icon icon={noteTypeIcon(type)} size={14} />
      {noteTypeLabel(type)}
    </span>
  );
}
