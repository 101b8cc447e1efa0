import { useEffect, useState } from "react";
import type { NoteEntry } from "@/model/notes/NoteEntry";
import { locate } from "@/platform/locator";
import { NoteRepo } from "@/storage/notes/NoteRepo";

/** A note as it is now; one that is deleted meanwhile stays as it was. */
export function useNote(opened: NoteEntry): NoteEntry {
  const [note, setNote] = useState(opened);
  useEffect(
    () =>
      locate(NoteRepo).changes.listen(({ type, record }) => {
        if (record?.key !== opened.key || type === "delete") return;
        // What is stored comes without its book.
        record.value.book ??= opened.value.book;
        setNote(record);
      }),
    [opened],
  );
  return note.key === opened.key ? note : opened;
}
