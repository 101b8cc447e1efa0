import { useId } from "react";
import { translate } from "@/text/texts";
import { StarRatingInput } from "./StarRatingInput";
import styles from "./StarRatingSection.module.css";

interface StarRatingSectionProps {
  stars: number;
  onStarsChange: (stars: number) => unknown;
  /** The heading of the comment. */
  label: string;
  comment: string;
  onCommentChange: (comment: string) => void;
  onCommentFocus?: (isFocused: boolean) => void;
}

/** What the reader thinks of a book: stars and a few words. */
export function StarRatingSection(props: StarRatingSectionProps) {
  const { stars, onStarsChange, label, comment, onCommentChange, onCommentFocus } = props;
  const id = useId();
  const ratingLabel = translate("books.bookStarRate");
  return (
    <div className={styles.section}>
      <span className={styles.label}>{ratingLabel}</span>
      <StarRatingInput label={ratingLabel} value={stars} onChange={onStarsChange} />
      <label className={styles.label} htmlFor={id}>
        {label}
      </label>
      <textarea
        id={id}
        className={styles.comment}
        dir="auto"
        autoCapitalize="sentences"
        rows={3}
        // Only for typing: a longer comment from elsewhere is kept.
        maxLength={100}
        value={comment}
        onChange={(event) => onCommentChange(event.target.value)}
        onFocus={() => onCommentFocus?.(true)}
        onBlur={() => onCommentFocus?.(false)}
      />
    </div>
  );
}
