/*
 * Shows one book with its actions, facts, description, collections, tags, reading history and
 * notes. The view model reads the book and reads it again when storage changes; edits of the wish
 * list, collections and tags go through it inside tellIfFailing. The actions are drawn twice: once
 * in the header, where their scrolling away is watched, and once floating, shown as soon as the
 * first are out of sight.
 */
import { faBookOpen } from "@fortawesome/free-solid-svg-icons";
import type { ComponentProps, CSSProperties, ReactNode } from "react";
import { BookNotes } from "@/notes/lists/BookNotes";
import { useSettings } from "@/state/useSettings";
import { shortTitle } from "@/text/shortTitle";
import { translate } from "@/text/texts";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import { useIsScrolledAway } from "@/ui/layout/useIsScrolledAway";
import { showSnackMessage } from "@/ui/messages/showSnackMessage";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { NotePageHeader } from "@/ui/page/NotePageHeader";
import { useScrollProgress } from "@/ui/page/useScrollProgress";
import { EmptyResultView } from "@/ui/placeholders/EmptyResultView";
import { useViewModel } from "@/ui/useViewModel";
import { CollectionChipsRow } from "../collections/CollectionChipsRow";
import { BookTagRow } from "../tags/BookTagRow";
import { BookActions, FloatingBookActions } from "./BookActions";
import styles from "./BookDetailPage.module.css";
import { BookDetailViewModel } from "./BookDetailViewModel";
import { BookInfoStrip } from "./BookInfoStrip";
import { DescriptionBox } from "./DescriptionBox";
import { ReadHistoryStrip } from "./ReadHistoryStrip";
import { ReadingBookHeader } from "./ReadingBookHeader";
import { showBookMenu } from "./showBookMenu";
import { useWishlistTutorial } from "./useWishlistTutorial";

declare module "@/ui/navigation/screens" {
  interface Screens {
    book_detail: { args: { bookKey: string } };
  }
}

/**
 * Stands outside the component, so that useScrollProgress gets the same function at each render.
 */
const headerRange = () => 76;

/** All that is known of one book. */
export default function BookDetailPage({ bookKey }: ScreenArgs<"book_detail">) {
  const page = usePage<"book_detail">();
  const settings = useSettings();
  const [{ book, collections, failure }, viewModel] = useViewModel(
    () =>
      new BookDetailViewModel(bookKey, ({ title }) => {
        // Runs for a deletion from anywhere, the view model's own delete included, so whoever
        // deletes the book need not close the page.
        page.close();
        showSnackMessage(translate("books.deleted", [shortTitle(title)]));
      }),
  );
  const heart = useWishlistTutorial(Boolean(book));
  const [watchActions, areActionsAway] = useIsScrolledAway();
  // The hooks stand above these returns, because React needs the same ones at each render. A
  // failure is thrown to the nearest error boundary; it is set only while there is no book to
  // show. Undefined means that the book was not read yet, null that it is not on the shelf.
  if (failure) throw failure;
  if (book === undefined) return null;
  if (book === null) {
    return (
      <AppScaffold>
        <EmptyResultView icon={faBookOpen} title={translate("books.gone.title")} />
      </AppScaffold>
    );
  }

  const toggleWishlist = () =>
    tellIfFailing(async () => {
      // Speaks only when the book is now on the wish list. Taking it off answers false, and so
      // does a book that is gone.
      if (await viewModel.toggleWishlist()) showSnackMessage(translate("books.wishlist.added"));
    });
  return (
    <div className={styles.frame}>
      <ScrollingPage
        isLiked={book.value.wishlist}
        likeLabel={translate("books.wishlist.toggle")}
        likeRef={heart}
        onLike={toggleWishlist}
        onMenu={() => showBookMenu(book, viewModel)}
      >
        <ReadingBookHeader
          book={book.value}
          actions={
            <div ref={watchActions}>
              <BookActions book={book} />
            </div>
          }
        />
        <div className={styles.band} />
        <BookInfoStrip book={book} settings={settings} />
        <DescriptionBox text={book.value.description} />
        <CollectionChipsRow
          collections={collections}
          isOneLine={settings.bookCollectionsOneLine}
          margin="var(--page-margin)"
          onChange={(...keys) => tellIfFailing(() => viewModel.setCollections(...keys))}
        />
        <BookTagRow
          tags={book.value.tags}
          isOneLine={settings.bookTagsOneLine}
          margin="var(--page-margin)"
          onChange={(...tags) => tellIfFailing(() => viewModel.setTags(...tags))}
          onReturn={() => viewModel.reload()}
        />
        <ReadHistoryStrip book={book} settings={settings} />
        <BookNotes book={book} />
      </ScrollingPage>
      <FloatingBookActions book={book} isShown={areActionsAway} />
    </div>
  );
}

/**
 * The progress is left out because ScrollingPage works it out itself.
 */
interface ScrollingPageProps extends Omit<ComponentProps<typeof NotePageHeader>, "progress"> {
  children: ReactNode;
}

/** While the reader scrolls, only the header is drawn anew. */
function ScrollingPage({ children, ...header }: ScrollingPageProps) {
  // The progress is state of this component, not of the page. The children are elements that the
  // page made, the same objects when only the progress changes, so React passes them over. The
  // title fades twice as fast as the progress grows: at 0.25 its opacity is 0.5, and from 0.5 on
  // it is 0.
  const [progress, onScroll] = useScrollProgress(headerRange);
  return (
    <div
      className={styles.page}
      style={{ "--title-opacity": Math.max(1 - 2 * progress, 0) } as CSSProperties}
      onScroll={onScroll}
    >
      <NotePageHeader {...header} progress={progress} />
      {children}
    </div>
  );
}
