import { faCheck } from "@fortawesome/free-solid-svg-icons";
import type { BookSearchResult } from "@/model/books/BookSearchResult";
import { translate } from "@/text/texts";
import { CardBox } from "@/ui/cards/CardBox";
import { Icon } from "@/ui/icons/Icon";
import { BookCoverImage } from "@/ui/pictures/BookCoverImage";
import styles from "./SearchResultCard.module.css";

interface SearchResultCardProps {
  result: BookSearchResult;
  onTap: () => void;
}

/** A book that a search has found. One of the reader's own has a mark, and looks as he knows it. */
export function SearchResultCard({ result, onTap }: SearchResultCardProps) {
  const { title, authors, publisher } = result.localBook?.value ?? result;
  const lines = [authors.join(", "), publisher].filter((line) => line !== "");
  return (
    <CardBox className={styles.card} radius={8} shadowOpacity={0.05} onTap={onTap}>
      <BookCoverImage path={result.detailImage || result.image} width={80} />
      {result.localBook && (
        <span className={styles.mark} role="img" aria-label={translate("books.newSearch.isMine")}>
          <Icon icon={faCheck} size={14} />
        </span>
      )}
      <div className={styles.words}>
        <p className={styles.title}>
          <bdi>{title}</bdi>
        </p>
        {lines.map((line) => (
          <p key={line} className={styles.line}>
            <bdi>{line}</bdi>
          </p>
        ))}
      </div>
    </CardBox>
  );
}
