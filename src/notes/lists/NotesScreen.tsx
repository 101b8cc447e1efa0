import { faHeart, faMagnifyingGlass, faQuestion } from "@fortawesome/free-solid-svg-icons";
import { useSettings } from "@/state/useSettings";
import { translate, translateCount } from "@/text/texts";
import { IllustratedShortcutCard } from "@/ui/cards/IllustratedShortcutCard";
import { NoteSortSelector } from "@/ui/choices/NoteSortSelector";
import { SettingsSection } from "@/ui/headers/SettingsSection";
import { pushPage } from "@/ui/navigation/navigator";
import { LoadFailedView } from "@/ui/placeholders/LoadFailedView";
import { storeSetting } from "@/ui/settings/storeSetting";
import { useViewModel } from "@/ui/useViewModel";
import { openRandomNotes } from "../deck/openRandomNotes";
import { LikedNotesCountViewModel } from "./LikedNotesCountViewModel";
import { NoNotesPicture } from "./NoNotesPicture";
import { NoteList } from "./NoteList";
import styles from "./NotesScreen.module.css";
import { SORT_BY_TIME, SortedNoteListLoader } from "./SortedNoteListLoader";
import { useNoteList } from "./useNoteList";

/** All that the reader wanted to remember. */
export default function NotesScreen() {
  const { memorizeNoteSortType } = useSettings();
  const list = useNoteList(() => new SortedNoteListLoader("memorizeNoteSortType"), { showsBook: true });
  const [{ likedCount }] = useViewModel(() => new LikedNotesCountViewModel());
  const { count, isEmpty } = list;
  return (
    <div className={styles.screen}>
      <SettingsSection
        title={translate("memorize.title")}
        message={messageOf(count)}
        actions={[
          {
            icon: faMagnifyingGlass,
            label: translate("notes.search.title"),
            onTap: () => pushPage("note_search"),
          },
        ]}
      >
        {!isEmpty && (
          <div className={styles.sort}>
            <NoteSortSelector
              sortKeys={SORT_BY_TIME}
              selectedKey={memorizeNoteSortType}
              onChange={(sortType) => storeSetting("memorizeNoteSortType", sortType)}
            />
          </div>
        )}
      </SettingsSection>
      {isEmpty ? (
        <NoNotesPicture />
      ) : (
        <>
          <div className={styles.shortcuts}>
            <IllustratedShortcutCard
              title={translate("likedNotes.title")}
              subtitle={translateCount("notes.count", likedCount ?? 0)}
              icon={faHeart}
              iconColor="var(--tint)"
              illustration="images/icon_svg/liked_notes.svg"
              onTap={() => pushPage("note_liked")}
            />
            <IllustratedShortcutCard
              title={translate("randomNote.title")}
              subtitle={translate("randomNote.desc")}
              icon={faQuestion}
              iconColor="var(--tint)"
              illustration="images/icon_svg/random_notes.svg"
              onTap={openRandomNotes}
            />
          </div>
          <NoteList {...list.ofItems} />
        </>
      )}
      {list.hasFailed && <LoadFailedView onRetry={() => list.notes.reload()} />}
    </div>
  );
}

function messageOf(count: number | null): string {
  if (count === null) return "";
  return count === 0 ? translate("memorize.message.zero") : translateCount("memorize.message", count);
}
