import { useCallback, useMemo, useRef } from "react";
import { lookupText, translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { showConfirmDialog } from "@/ui/dialogs/dialogs";
import { SearchField } from "@/ui/fields/SearchField";
import { LongList } from "@/ui/layout/LongList";
import { useWidth } from "@/ui/layout/useWidth";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { usePage } from "@/ui/navigation/useRoute";
import { LargeTitleScaffold } from "@/ui/page/LargeTitleScaffold";
import { BookCoverImage } from "@/ui/pictures/BookCoverImage";
import { useViewModel } from "@/ui/useViewModel";
import { BookSearchViewModel } from "../find/BookSearchViewModel";
import { SearchOutcome } from "../find/SearchOutcome";
import styles from "./BookImageSearchPage.module.css";

declare module "@/ui/navigation/screens" {
  interface Screens {
    /** Closes with the link of the chosen cover. */
    book_image_search: { args: { query: string }; result: string };
  }
}

interface FoundCover {
  key: number;
  image: string;
  title: string;
}

/** The covers that the book stores have for a title. */
export default function BookImageSearchPage({ query }: ScreenArgs<"book_image_search">) {
  const page = usePage<"book_image_search">();
  const [state, search] = useViewModel(() => new BookSearchViewModel({ includesMyBooks: false }));
  const { results } = state;
  const scroller = useRef<HTMLDivElement>(null);
  const box = useRef<HTMLDivElement>(null);
  const width = useWidth(box);
  const columns = Math.max(Math.floor(width / (width < 400 ? 90 : 100)), 1);
  const coverWidth = width / columns - 16;
  const covers = useMemo(
    () =>
      results
        .map(
          ({ title, image, detailImage }, key): FoundCover => ({ key, title, image: detailImage || image }),
        )
        .filter(({ image }) => image !== ""),
    [results],
  );

  const renderCover = useCallback(
    ({ title, image }: FoundCover) => {
      async function choose(): Promise<void> {
        const answer = await showConfirmDialog({
          children: (
            <div className={styles.question}>
              <BookCoverImage path={image} width={70} />
              {translate("doYouWantToUseThisImage")}
            </div>
          ),
          confirmText: lookupText("yes"),
          dismissText: lookupText("noWaitAMinute"),
        });
        if (answer === "ok") page.close(image);
      }
      return (
        <TapArea className={styles.cover} aria-label={title} onTap={choose}>
          <BookCoverImage path={image} width={coverWidth} />
        </TapArea>
      );
    },
    [page, coverWidth],
  );

  function find(text: string): void {
    scroller.current?.scrollTo({ top: 0 });
    void search.search(text);
  }

  return (
    <LargeTitleScaffold
      scrollRef={scroller}
      title={translate("imageFrom.search")}
      search={<SearchField hint={translate("books.newSearch.hint")} initialQuery={query} onSubmit={find} />}
    >
      <div ref={box}>
        {covers.length > 0 && width > 0 && (
          <div className={styles.grid}>
            <LongList
              entries={covers}
              renderItem={renderCover}
              columns={columns}
              estimatedHeight={coverWidth * 1.5 + 16}
            />
          </div>
        )}
      </div>
      <SearchOutcome search={state} isEmpty={covers.length === 0} onMore={() => search.search()} />
    </LargeTitleScaffold>
  );
}
