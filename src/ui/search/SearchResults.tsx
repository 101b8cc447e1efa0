import { faMagnifyingGlass } from "@fortawesome/free-solid-svg-icons";
import type { ReactNode } from "react";
import type { ListEntry, PagedListLoader, PagedListState } from "@/state/PagedListLoader";
import type { TextKey } from "@/text/textKeys";
import { translate, translateCount } from "@/text/texts";
import { AppDivider } from "../layout/AppDivider";
import { LoadingSpinner } from "../loading/spinners";
import { EmptyResultView } from "../placeholders/EmptyResultView";
import { LoadFailedView } from "../placeholders/LoadFailedView";
import { useViewModelState } from "../useViewModel";
import styles from "./SearchResults.module.css";

interface SearchResultsProps<E extends ListEntry> {
  found: PagedListLoader<E>;
  /** Names the number of results. */
  countText: TextKey;
  /** Tells why there may be nothing, apart from the words that were typed. */
  emptyReason?: () => "start" | "filtered" | undefined;
  children: (results: PagedListState<E>) => ReactNode;
}

/**
 * What a search in the reader's own records has found. The results before stay until there are new ones, so that nothing
 * flickers while the reader types.
 */
export function SearchResults<E extends ListEntry>({
  found,
  countText,
  emptyReason,
  children,
}: SearchResultsProps<E>) {
  const results = useViewModelState(found);
  const { entries, count, status, turn } = results;
  const failure = status === "failed" && (
    <LoadFailedView title={translate("search.failed")} onRetry={() => found.reload()} />
  );
  if (entries.length > 0) {
    return (
      <>
        <p className={styles.count}>{translateCount(countText, count ?? entries.length)}</p>
        <AppDivider color="var(--line)" startIndent={24} endIndent={24} />
        {children(results)}
        {failure}
      </>
    );
  }
  if (failure) return failure;
  const wasSearched = turn > 0;
  const reason = emptyReason?.();
  return wasSearched ? (
    <EmptyResultView
      icon={faMagnifyingGlass}
      title={translate(`search.empty.${reason ?? "title"}`)}
      subtitle={
        reason === "start"
          ? undefined
          : translate(reason ? "search.empty.filteredMessage" : "search.empty.message")
      }
    />
  ) : (
    <div className={styles.waiting}>
      <LoadingSpinner />
    </div>
  );
}
