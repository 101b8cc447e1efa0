import { type ReactNode, useSyncExternalStore } from "react";
import type { NoteEntry } from "@/model/notes/NoteEntry";
import { MasonryGridLayout } from "@/ui/layout/MasonryGridLayout";
import styles from "./NoteList.module.css";

interface NoteListProps {
  entries: readonly NoteEntry[];
  renderItem: (note: NoteEntry) => ReactNode;
  onNearEnd: () => void;
  turn: number;
}

/** Roughly, for those that were not on screen yet. */
export const CARD_HEIGHT = 320;

function followWindow(watcher: () => void) {
  window.addEventListener("resize", watcher);
  return () => window.removeEventListener("resize", watcher);
}

/** Notes of all lengths, side by side where the window has room. Its page has to fill the window. */
export function NoteList(props: NoteListProps) {
  const columns = useSyncExternalStore(followWindow, () => Math.max(Math.floor(window.innerWidth / 400), 1));
  return (
    <div className={columns > 1 ? styles.columns : undefined}>
      <MasonryGridLayout {...props} columns={columns} estimatedHeight={CARD_HEIGHT} />
    </div>
  );
}
