import type { BookEntry } from "@/model/books/BookEntry";
import { noteBookLikeFilter } from "@/storage/notes/noteFilters";
import { translate, translateCount } from "@/text/texts";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { LoadFailedView } from "@/ui/placeholders/LoadFailedView";
import { NoNotesPicture } from "./NoNotesPicture";
import { NoteList } from "./NoteList";
import { NoteListLoader, noteOrder } from "./NoteListLoader";
import { useNoteList } from "./useNoteList";

declare module "@/ui/navigation/screens" {
  interface Screens {
    book_note_list: { args: { book: BookEntry } };
  }
}

/** The notes of one book, in the order that its page has. */
export default function BookNotesPage({ book }: ScreenArgs<"book_note_list">) {
  const list = useNoteList(
    () =>
      new NoteListLoader(() => ({
        filter: noteBookLikeFilter(book.key),
        sort: noteOrder(book.value.noteSortType),
      })),
    { showsBook: false },
  );
  return (
    <AppScaffold
      title={translate("notes.list")}
      subtitle={list.count === null ? "\u00a0" : translateCount("notes.count", list.count)}
      isWide
      fillsWindow
      gap={0}
    >
      {list.isEmpty ? <NoNotesPicture /> : <NoteList {...list.ofItems} />}
      {list.hasFailed && <LoadFailedView onRetry={() => list.notes.reload()} />}
    </AppScaffold>
  );
}
