import { CoverStack } from "@/books/items/CoverStack";
import { translateCount } from "@/text/texts";
import { CardBox } from "@/ui/cards/CardBox";
import { pushPage } from "@/ui/navigation/navigator";
import styles from "./TagCard.module.css";
import type { TagEntry } from "./TagsWithBooksUseCase";

/** A tag with a few of its books, and its place among the tags. */
export function TagCard({ entry: { tag, covers, title }, rank }: { entry: TagEntry; rank: number }) {
  const { name, bidCount } = tag.value;
  return (
    <CardBox
      className={styles.card}
      radius={8}
      shadowOpacity={0.05}
      onTap={() => void pushPage("tagged_books", { tag: name })}
    >
      <span className={styles.rank}>{rank}</span>
      <div className={styles.words}>
        <p className={styles.name}>
          <bdi>{name}</bdi>
        </p>
        <p className={styles.books}>{title && translateCount("tagStat.bookCount", bidCount, { title })}</p>
      </div>
      <CoverStack covers={covers.map((image) => ({ image }))} size={36} />
    </CardBox>
  );
}
