import { isEnded } from "@/model/books/ReadStatus";
import type { BookReadEntry } from "@/model/stats/bookEntries";
import { locate } from "@/platform/locator";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { BookRepo } from "@/storage/books/BookRepo";
import { tagFilter } from "@/storage/books/bookFilters";
import { translate } from "@/text/texts";
import { PieChartCard } from "@/ui/charts/PieChartCard";
import { pushPage } from "@/ui/navigation/navigator";
import { useViewModel } from "@/ui/useViewModel";
import { StarRatingStatCard } from "../year/StarRatingStatCard";
import { AssociatedTagsViewModel, slicesOf } from "./AssociatedTagsViewModel";
import styles from "./TagHeader.module.css";

/** How long the books of the page have to themselves: they come first. */
const HEAD_START = 100;

/** The finished and given-up readings of the books of a tag. */
class TagReadsViewModel extends SummaryViewModel<{ reads: readonly BookReadEntry[] | null }> {
  constructor(private readonly tag: string) {
    super({ reads: null });
  }

  override start(): void {
    this.follow(locate(BookRepo).changes);
    this.after(HEAD_START, () => super.start());
  }

  protected async load() {
    const books = await locate(BookRepo).find({ filter: tagFilter(this.tag) });
    const ended = books.flatMap((book) =>
      book.value.reads
        .filter(({ status }) => isEnded(status))
        .map((read) => ({ book, read, time: read.start })),
    );
    return { reads: ended };
  }
}

/** What stands above the books of a tag: the tags beside it, and how its books were liked. */
export function TagHeader({ tag }: { tag: string }) {
  const [{ tags }] = useViewModel(() => new AssociatedTagsViewModel(tag));
  const [{ reads }] = useViewModel(() => new TagReadsViewModel(tag));
  return (
    <div className={styles.header}>
      <PieChartCard
        title={translate("tagStat.top5AssociativeTags.label")}
        parts={slicesOf(tags ?? [])}
        onTap={tags?.length ? () => void pushPage("associative_tag", { tag }) : undefined}
      />
      {reads?.length !== 0 && (
        <>
          <h2 className={styles.heading}>{translate("tagStat.statForTag.label", [tag])}</h2>
          <StarRatingStatCard entries={reads ?? []} />
        </>
      )}
    </div>
  );
}
