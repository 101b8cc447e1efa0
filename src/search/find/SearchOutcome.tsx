import { faMagnifyingGlass } from "@fortawesome/free-solid-svg-icons";
import { useRef } from "react";
import { translate } from "@/text/texts";
import { UnderlinedTextButton } from "@/ui/buttons/UnderlinedTextButton";
import { PageTurnIndicator } from "@/ui/loading/PageTurnIndicator";
import { EmptyResultView } from "@/ui/placeholders/EmptyResultView";
import type { BookSearchState } from "./BookSearchViewModel";
import styles from "./SearchOutcome.module.css";
import { useNearEnd } from "./useNearEnd";

interface SearchOutcomeProps {
  search: BookSearchState;
  /** There is nothing above it. */
  isEmpty: boolean;
  /** Asks for the next page, or once more for one that didn't come. */
  onMore: () => void;
}

/** Stands below what a search has found: that more is on its way, or why there isn't more. */
export function SearchOutcome({ search, isEmpty, onMore }: SearchOutcomeProps) {
  const { status, failCount, endReached, results } = search;
  const end = useRef<HTMLDivElement>(null);
  useNearEnd(end, search, () => {
    if (status === "success" && !endReached && results.length > 0) onMore();
  });
  if (status === "loading") {
    return (
      <div ref={end} className={styles.loading}>
        <PageTurnIndicator />
      </div>
    );
  }
  return (
    <div ref={end}>
      {isEmpty && status !== "initial" && (
        <EmptyResultView
          icon={faMagnifyingGlass}
          title={translate("errorSearchBook.title")}
          subtitle={<p className={styles.note}>{translate("errorSearchBook.message")}</p>}
        />
      )}
      {failCount > 0 && (
        <p className={styles.note}>
          {translate("books.newSearch.silentStores")}
          <UnderlinedTextButton onTap={onMore}>{translate("navigation.tryAgain")}</UnderlinedTextButton>
        </p>
      )}
    </div>
  );
}
