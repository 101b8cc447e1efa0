import { useCallback } from "react";
import type { NoteEntry } from "@/model/notes/NoteEntry";
import { useViewModel } from "@/ui/useViewModel";
import { NoteCard } from "./NoteCard";
import type { NoteListLoader } from "./NoteListLoader";

/** A list of notes, with what its `NoteList` needs. */
export function useNoteList(make: () => NoteListLoader, { showsBook }: { showsBook: boolean }) {
  const [{ entries, count, status, turn }, notes] = useViewModel(make);
  const onNearEnd = useCallback(() => void notes.loadMore(), [notes]);
  const renderItem = useCallback(
    (note: NoteEntry) => <NoteCard note={note} showsBook={showsBook} />,
    [showsBook],
  );
  return {
    ofItems: { entries, turn, onNearEnd, renderItem },
    count,
    isEmpty: status === "loaded" && entries.length === 0,
    hasFailed: status === "failed",
    notes,
  };
}
