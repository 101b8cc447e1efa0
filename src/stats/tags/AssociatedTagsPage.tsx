import { type UIEvent, useState } from "react";
import { BookListLoader } from "@/books/shelf/BookListLoader";
import { translate, translateCount } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { PieChartCard } from "@/ui/charts/PieChartCard";
import { pushPage } from "@/ui/navigation/navigator";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { BookCoverImage } from "@/ui/pictures/BookCoverImage";
import { useViewModel } from "@/ui/useViewModel";
import styles from "./AssociatedTagsPage.module.css";
import { type AssociatedTag, AssociatedTagsViewModel, slicesOf } from "./AssociatedTagsViewModel";

declare module "@/ui/navigation/screens" {
  interface Screens {
    associative_tag: { args: { tag: string } };
  }
}

/** The tags that stand beside another one, with the books that have both. */
export default function AssociatedTagsPage({ tag }: ScreenArgs<"associative_tag">) {
  const [{ tags }] = useViewModel(() => new AssociatedTagsViewModel(tag));
  const [unfolded, unfold] = useState<string | null>(null);
  return (
    <AppScaffold
      title={translate("associativeTags.title")}
      subtitle={translate("associativeTags.subtitle", [tag])}
      isWide
      gap={24}
    >
      <PieChartCard title={translate("tagStat.top5AssociativeTags.label")} parts={slicesOf(tags ?? [])} />
      <ol className={styles.list}>
        {tags?.map((each, index) => (
          <li key={each.name}>
            <AssociatedTagRow
              tag={tag}
              other={each}
              rank={index + 1}
              isUnfolded={each.name === unfolded}
              onToggle={() => unfold(each.name === unfolded ? null : each.name)}
            />
          </li>
        ))}
      </ol>
    </AppScaffold>
  );
}

interface AssociatedTagRowProps {
  tag: string;
  other: AssociatedTag;
  rank: number;
  isUnfolded: boolean;
  onToggle: () => void;
}

function AssociatedTagRow({ tag, other, rank, isUnfolded, onToggle }: AssociatedTagRowProps) {
  const count = other.bookKeys.length;
  return (
    <div className={styles.card}>
      <TapArea className={styles.head} aria-expanded={isUnfolded} onTap={onToggle}>
        <span className={styles.rank}>{rank}</span>
        <span>
          <bdi>{other.name}</bdi>
          <span className={styles.count}>{translateCount("tagStat.top5AssociativeTags.count", count)}</span>
        </span>
      </TapArea>
      <div className={styles.fold} data-open={isUnfolded}>
        {isUnfolded && (
          <SharedBooks
            key={other.bookKeys.join()}
            title={translate("associativeTags.booksWithTag", [tag, other.name])}
            bookKeys={other.bookKeys}
          />
        )}
      </div>
    </div>
  );
}

function SharedBooks({ title, bookKeys }: { title: string; bookKeys: readonly string[] }) {
  const [{ entries }, books] = useViewModel(
    () => new BookListLoader(() => ({ keys: bookKeys, sortKey: "createdDESC" })),
  );
  if (entries.length === 0) return null;

  /** Some tags stand on most of the shelf. */
  function loadWhenNear({ currentTarget: { scrollLeft, scrollWidth, clientWidth } }: UIEvent): void {
    // From right to left it counts below 0.
    if (scrollWidth - Math.abs(scrollLeft) < 3 * clientWidth) void books.loadMore();
  }

  return (
    <div className={styles.books}>
      <p className={styles.count}>{title}</p>
      <div className={styles.covers} onScroll={loadWhenNear}>
        {entries.map(({ key, value }) => (
          <TapArea
            key={key}
            aria-label={value.title}
            title={value.title}
            onTap={() => void pushPage("book_detail", { bookKey: key })}
          >
            <BookCoverImage path={value.image} title={value.title} width={52} />
          </TapArea>
        ))}
      </div>
    </div>
  );
}
