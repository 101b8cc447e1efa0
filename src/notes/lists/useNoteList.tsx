import { useCallback } from "react";
import type { NoteEntry } from "@/model/notes/NoteEntry";
import { useViewModel } from "@/ui/useViewModel";
import { NoteCard } from "./NoteCard";
import type { NoteListLoader } from "./NoteListLoader";

/** Roughly, for those that were not on screen yet. */
export const CARD_HEIGHT = 320;

/** A list of notes, with what its `LongList` needs. */
export function useNoteList(make: () => NoteListLoader, { showsBook }: { showsBook: boolean }) {
  const [{ entries, count, status, turn }, notes] = useViewModel(make);
  const onNearEnd = useCallback(() => void notes.loadMore(), [notes]);
  const renderItem = useCallback(
    (note: NoteEntry) => <NoteCard note={note} showsBook={showsBook} />,
    [showsBook],
  );
  return {
    ofItems: { entries, turn, onNearEnd, renderItem, estimatedHeight: CARD_HEIGHT },
    count,
    isEmpty: status === "loaded" && entries.length === 0,
    hasFailed: status === "failed",
    notes,
  };
}
