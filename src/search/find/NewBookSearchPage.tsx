import { faSliders } from "@fortawesome/free-solid-svg-icons";
import { useCallback, useMemo, useRef } from "react";
import type { AddTarget } from "@/books/add/AddTarget";
import { openFoundBook } from "@/books/add/openFoundBook";
import { typeIn } from "@/books/add/typeIn";
import type { BookSearchResult } from "@/model/books/BookSearchResult";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { OptionCard } from "@/ui/cards/OptionCard";
import { SpinnerChoiceField } from "@/ui/choices/SpinnerChoiceField";
import { showLoadingWhile } from "@/ui/dialogs/dialogs";
import { SearchField } from "@/ui/fields/SearchField";
import { LongList } from "@/ui/layout/LongList";
import { pushPage } from "@/ui/navigation/navigator";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { LargeTitleScaffold } from "@/ui/page/LargeTitleScaffold";
import { storeSetting } from "@/ui/settings/storeSetting";
import { useViewModel } from "@/ui/useViewModel";
import { BookSearchViewModel, type FoundBooks } from "./BookSearchViewModel";
import { coverLinksForDecoration } from "./coverLinksForDecoration";
import { DriftingCovers } from "./DriftingCovers";
import { FetchBookDetailUseCase } from "./FetchBookDetailUseCase";
import styles from "./NewBookSearchPage.module.css";
import { SearchOutcome } from "./SearchOutcome";
import { SearchResultCard } from "./SearchResultCard";

declare module "@/ui/navigation/screens" {
  interface Screens {
    new_book_search: {
      args: {
        /** Where a found book comes to. */
        target?: AddTarget;
        /** What a barcode led to. */
        found?: FoundBooks;
      };
    };
  }
}

const BOOK_TYPES = ["paperBook", "eBook"] as const;
const nowhere: AddTarget = {};
const driftingLinks = coverLinksForDecoration();

interface ResultEntry {
  key: number;
  result: BookSearchResult;
}

/** Looks for any book in the world, and adds it. The reader's own books come first. */
export default function NewBookSearchPage({ target = nowhere, found }: ScreenArgs<"new_book_search">) {
  const [state, search] = useViewModel(() => new BookSearchViewModel({ found }));
  const { searchBookLanguage, searchBookType } = useSettings();
  const { status, query, results } = state;
  const scroller = useRef<HTMLDivElement>(null);
  const entries = useMemo(() => results.map((result, key): ResultEntry => ({ key, result })), [results]);
  const renderItem = useCallback(
    ({ result }: ResultEntry) => {
      async function openResult(): Promise<void> {
        const book = await open(result, target);
        if (book) search.markAsMine(result, book);
      }
      return <SearchResultCard result={result} onTap={openResult} />;
    },
    [search, target],
  );

  function find(text: string): void {
    scroller.current?.scrollTo({ top: 0 });
    void search.search(text);
  }

  async function chooseType(index: number): Promise<void> {
    const stored = storeSetting("searchBookType", BOOK_TYPES[index] ?? "paperBook");
    scroller.current?.scrollTo({ top: 0 });
    void search.changeSites();
    await stored;
  }

  /** Other settings may name other stores. */
  async function openSettings(): Promise<void> {
    await pushPage("book_search_and_add_setting");
    const { settings } = locate(SettingsBloc);
    const isSame =
      settings.searchBookLanguage === searchBookLanguage && settings.searchBookType === searchBookType;
    if (!isSame) await search.changeSites();
  }

  const outcome = (
    <SearchOutcome search={state} isEmpty={entries.length === 0} onMore={() => search.search()} />
  );
  // Below a hundred books of their own, readers wouldn't see that no store has answered.
  const isOutcomeFirst = state.failCount > 0 && !results.some(({ source }) => source);
  return (
    <LargeTitleScaffold
      scrollRef={scroller}
      title={translate("books.newSearch.title")}
      search={
        <SearchField
          hint={translate("books.newSearch.hint")}
          autoFocus={!found}
          initialQuery={query}
          submitsInitialQuery={false}
          onSubmit={find}
        />
      }
      actions={[
        {
          icon: faSliders,
          label: translate("bookSettings.searchAndAdd.title"),
          onTap: openSettings,
        },
      ]}
    >
      {status === "initial" && <DriftingCovers links={driftingLinks} />}
      {searchBookLanguage === "ko" && (
        <div className={styles.box}>
          <SpinnerChoiceField
            title={translate("books.newSearch.selectType")}
            options={BOOK_TYPES.map((type) => translate(`books.newSearch.type.${type}`))}
            selectedIndex={BOOK_TYPES.indexOf(searchBookType)}
            onSelect={chooseType}
          />
        </div>
      )}
      {status !== "initial" && (
        <div className={styles.box}>
          <OptionCard
            title={translate("books.newSearch.enter.title")}
            description={translate("books.newSearch.enter.subtitle")}
            onTap={() => typeIn(target, { title: query })}
          />
        </div>
      )}
      {isOutcomeFirst && outcome}
      {entries.length > 0 && <LongList entries={entries} renderItem={renderItem} estimatedHeight={152} />}
      {!isOutcomeFirst && outcome}
    </LargeTitleScaffold>
  );
}

/** Answers with the book if it has been added. */
async function open(result: BookSearchResult, target: AddTarget) {
  let book = result;
  if (!result.localBook) {
    const { useAdultFilter } = locate(SettingsBloc).settings;
    await showLoadingWhile(async () => {
      book = await locate(FetchBookDetailUseCase).call(result, useAdultFilter);
    });
  }
  return openFoundBook(book, target);
}
