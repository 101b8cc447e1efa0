import { faMagnifyingGlass } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import { UnderlinedTextButton } from "@/ui/buttons/UnderlinedTextButton";
import { LoadingSpinner } from "@/ui/loading/spinners";
import { EmptyResultView } from "@/ui/placeholders/EmptyResultView";
import type { BookSearchState } from "./BookSearchViewModel";
import styles from "./SearchOutcome.module.css";

interface SearchOutcomeProps {
  search: BookSearchState;
  /** There is nothing above it. */
  isEmpty: boolean;
  onRetry: () => void;
}

/** Stands below what a search has found: that more is on its way, or why there isn't more. */
export function SearchOutcome({ search: { status, failCount }, isEmpty, onRetry }: SearchOutcomeProps) {
  if (status === "initial") return null;
  if (status === "loading") {
    return (
      <div className={styles.loading}>
        <LoadingSpinner />
      </div>
    );
  }
  return (
    <>
      {isEmpty && (
        <EmptyResultView
          icon={faMagnifyingGlass}
          title={translate("errorSearchBook.title")}
          subtitle={<p className={styles.note}>{translate("errorSearchBook.message")}</p>}
        />
      )}
      {failCount > 0 && (
        <p className={styles.note}>
          {translate("books.newSearch.silentStores")}
          <UnderlinedTextButton onTap={onRetry}>{translate("navigation.tryAgain")}</UnderlinedTextButton>
        </p>
      )}
    </>
  );
}
