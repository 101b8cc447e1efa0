import { useCallback } from "react";
import type { NoteEntry } from "@/model/notes/NoteEntry";
import { translate } from "@/text/texts";
import { SearchField } from "@/ui/fields/SearchField";
import { LargeTitleScaffold } from "@/ui/page/LargeTitleScaffold";
import { SearchResults } from "@/ui/search/SearchResults";
import { useViewModel } from "@/ui/useViewModel";
import { NoteCard } from "./NoteCard";
import { NoteList } from "./NoteList";
import { NoteSearch } from "./NoteSearch";
import { NoteTypeFilterChip } from "./NoteTypeFilterChip";

declare module "@/ui/navigation/screens" {
  interface Screens {
    note_search: object;
  }
}

const renderItem = (note: NoteEntry) => <NoteCard note={note} showsBook />;

/** Finds notes by their words. */
export default function NoteSearchPage() {
  const [{ types }, search] = useViewModel(() => new NoteSearch());
  const loadMore = useCallback(() => void search.notes.loadMore(), [search]);
  return (
    <LargeTitleScaffold
      fillsWindow
      title={translate("notes.search.title")}
      search={
        <SearchField
          hint={translate("notes.search.hint")}
          autoFocus
          onChange={search.typed.type}
          onSubmit={search.typed.find}
        />
      }
    >
      <NoteTypeFilterChip types={types} onChange={(chosen) => search.filter(chosen)} />
      <SearchResults found={search.notes} countText="notes.count" emptyReason={search.emptyReason}>
        {({ entries, turn }) => (
          <NoteList entries={entries} turn={turn} renderItem={renderItem} onNearEnd={loadMore} />
        )}
      </SearchResults>
    </LargeTitleScaffold>
  );
}
