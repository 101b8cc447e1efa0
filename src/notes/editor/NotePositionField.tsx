import { pageTypeLabel } from "@/model/books/PageType";
import type { NotePosition } from "@/model/notes/notePosition";
import { useSettings } from "@/state/useSettings";
import { TapArea } from "@/ui/buttons/TapArea";
import { PageRangeText } from "@/ui/headers/PageRangeText";
import { editNotePosition } from "./editNotePosition";
import styles from "./noteFields.module.css";

interface NotePositionFieldProps {
  position: NotePosition;
  onChange: (start: number, end: number) => void;
}

/** Where in the book it belongs: a place or a range. */
export function NotePositionField({ position, onChange }: NotePositionFieldProps) {
  const settings = useSettings();
  return (
    <TapArea
      className={styles.position}
      onTap={async () => {
        const range = await editNotePosition(position);
        if (range) onChange(...range);
      }}
    >
      {position.start === null ? (
        <span className={styles.hint}>{pageTypeLabel(position.pageType)}</span>
      ) : (
        <PageRangeText position={position} settings={settings} />
      )}
    </TapArea>
  );
}
