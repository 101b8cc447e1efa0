import { faHeart } from "@fortawesome/free-solid-svg-icons";
import { useSettings } from "@/state/useSettings";
import { noteBookLikeFilter } from "@/storage/notes/noteFilters";
import { translate } from "@/text/texts";
import { NoteSortSelector } from "@/ui/choices/NoteSortSelector";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { LoadFailedView } from "@/ui/placeholders/LoadFailedView";
import { storeSetting } from "@/ui/settings/storeSetting";
import { NoNotesPicture } from "./NoNotesPicture";
import { NoteList } from "./NoteList";
import { SORT_BY_TIME, SortedNoteListLoader } from "./SortedNoteListLoader";
import { useNoteList } from "./useNoteList";

declare module "@/ui/navigation/screens" {
  interface Screens {
    note_liked: object;
  }
}

/** The notes that the reader has given a heart. */
export default function LikedNotesPage() {
  const { likedNoteSortType } = useSettings();
  const list = useNoteList(
    () => new SortedNoteListLoader("likedNoteSortType", noteBookLikeFilter(undefined, true)),
    { showsBook: true },
  );
  return (
    <AppScaffold
      title={translate("likedNotes.title")}
      subtitle={list.isEmpty ? translate("likedNotes.subtitle") : undefined}
      header={
        !list.isEmpty && (
          <NoteSortSelector
            sortKeys={SORT_BY_TIME}
            selectedKey={likedNoteSortType}
            onChange={(sortType) => storeSetting("likedNoteSortType", sortType)}
          />
        )
      }
      watermark={list.isEmpty ? faHeart : undefined}
      isWide
      fillsWindow
      gap={0}
    >
      {list.isEmpty ? <NoNotesPicture /> : <NoteList {...list.ofItems} />}
      {list.hasFailed && <LoadFailedView onRetry={() => list.notes.reload()} />}
    </AppScaffold>
  );
}
