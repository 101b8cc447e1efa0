import { useCallback, useEffect, useMemo } from "react";
import type { BookEntry } from "@/model/books/BookEntry";
import type { NoteEntry } from "@/model/notes/NoteEntry";
import { locate } from "@/platform/locator";
import { UpdateBookUseCase } from "@/storage/books/UpdateBookUseCase";
import type { TextKey } from "@/text/textKeys";
import { translate, translateCount } from "@/text/texts";
import { NoteSortSelector } from "@/ui/choices/NoteSortSelector";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import { LongList } from "@/ui/layout/LongList";
import { LoadFailedView } from "@/ui/placeholders/LoadFailedView";
import { useViewModel, useViewModelState } from "@/ui/useViewModel";
import styles from "./BookNotes.module.css";
import { BookNotesViewModel } from "./BookNotesViewModel";
import { NoteCard } from "./NoteCard";
import { CARD_HEIGHT } from "./NoteList";

const SORT_TYPES = ["CREATED_AT_DESC", "CREATED_AT_ASC", "PAGE_DESC", "PAGE_ASC"];

const renderItem = (note: NoteEntry) => <NoteCard note={note} showsBook={false} />;

/** What the reader has written on a book, at the end of its page. */
export function BookNotes({ book }: { book: BookEntry }) {
  const { noteSortType } = book.value;
  const [{ newKeys }, notes] = useViewModel(() => new BookNotesViewModel(book.key, noteSortType));
  const { entries, count, status } = useViewModelState(notes.all);
  const fresh = useViewModelState(notes.fresh).entries;
  useEffect(() => notes.sortBy(noteSortType), [notes, noteSortType]);
  const others = useMemo(() => entries.filter(({ key }) => !newKeys.includes(key)), [entries, newKeys]);
  const loadMore = useCallback(() => void notes.all.loadMore(), [notes]);
  if (count === null) return null;

  const sort = (sortType: string) =>
    tellIfFailing(() =>
      locate(UpdateBookUseCase).change(book.key, (stored) => {
        stored.noteSortType = sortType;
      }),
    );
  return (
    <section>
      {fresh.length > 0 && (
        <>
          <Heading title="notes.newNotes" count={fresh.length} />
          {fresh.map((note) => (
            <NoteCard key={note.key} note={note} showsBook={false} />
          ))}
        </>
      )}
      {fresh.length === 0 && <Heading title="notes.myNotes" count={count} />}
      {fresh.length > 0 && count > fresh.length && (
        <Heading title="notes.oldNotes" count={count - fresh.length} />
      )}
      {others.length > 0 && (
        <div className={styles.sort}>
          <NoteSortSelector sortKeys={SORT_TYPES} selectedKey={noteSortType} onChange={sort} />
        </div>
      )}
      <LongList entries={others} renderItem={renderItem} estimatedHeight={CARD_HEIGHT} onNearEnd={loadMore} />
      {status === "failed" && <LoadFailedView onRetry={() => notes.all.reload()} />}
      {entries.length > 0 && status !== "loaded" && status !== "failed" && (
        <p className={styles.loading}>{translate("loading.notes")}</p>
      )}
    </section>
  );
}

function Heading({ title, count }: { title: TextKey; count: number }) {
  return (
    <header className={styles.heading}>
      <h2 className={styles.title}>{translate(title)}</h2>
      <p className={styles.count}>{translateCount("notes.count", count)}</p>
    </header>
  );
}
