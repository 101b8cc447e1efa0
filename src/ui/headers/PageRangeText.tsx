import {
  isPositionRange,
  type NotePercentSettings,
  type NotePosition,
  pageRangeText,
  percentRangeText,
  showNotePercentFor,
} from "@/model/notes/notePosition";
import styles from "./PageRangeText.module.css";

export interface PageRangeSettings extends NotePercentSettings {
  percentWithDecimalPoints: boolean;
}

interface PageRangeTextProps {
  position: NotePosition;
  /** The reader's settings. */
  settings: PageRangeSettings;
}

/** The place of a note in its book, with its share of the book where the reader wants to see it. */
export function PageRangeText({ position, settings }: PageRangeTextProps) {
  const percent = showNotePercentFor(settings, position.pageType) && percentRangeText(position);
  return (
    <span className={isPositionRange(position) ? styles.range : styles.place}>
      <span>{pageRangeText(position, settings.percentWithDecimalPoints)}</span>
      {percent && <span className={styles.percent}>({percent})</span>}
    </span>
  );
}
