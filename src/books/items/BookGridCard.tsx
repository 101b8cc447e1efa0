/*
 * Draws one book as a card of a grid, with its cover, marks, title and, where the look asks for
 * them, stars, status and progress. The look is shared by the whole list, while the reading and
 * the selection belong to this book. One corner serves two purposes: it holds the check dot during
 * a selection and the stars otherwise.
 */
import { faHeart } from "@fortawesome/free-solid-svg-icons";
import type { CSSProperties } from "react";
import type { BookEntry } from "@/model/books/BookEntry";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { seriesNumberText } from "@/model/books/seriesNumberText";
import { translate } from "@/text/texts";
import { RoundIconBadge } from "@/ui/badges/RoundIconBadge";
import { CardBox } from "@/ui/cards/CardBox";
import { StarRatingView } from "@/ui/charts/StarRatingView";
import { CheckDot } from "@/ui/icons/CheckDot";
import { BookCoverImage } from "@/ui/pictures/BookCoverImage";
import { CutText } from "@/ui/words/CutText";
import styles from "./BookGridCard.module.css";
import type { BookItemLook } from "./BookItemLook";
import { BookStatusIcon } from "./BookStatusIcon";
import { ReadingProgressBar } from "./ReadingProgressBar";
import { starsOfItem } from "./starsOfItem";

interface BookGridCardProps {
  book: BookEntry;
  /**
   * In pixels, and the other sizes follow from it: a width of 112 gives a cover of 56, a check dot
   * of 16 and a "--unit" of 7px for the styles.
   */
  width: number;
  look: BookItemLook;
  /**
   * With null, the status icon and the progress bar look for a suitable reading in the book
   * themselves.
   */
  reading: ReadRecordModel | null;
  /** While books are being selected: whether this one is. */
  isSelected?: boolean;
  onTap: () => void;
  onLongPress?: () => void;
}

/** A book in a grid; its cover looks over the upper edge of the card. */
export function BookGridCard(props: BookGridCardProps) {
  const { book, width, look, reading, isSelected, onTap, onLongPress } = props;
  const { value } = book;
  // The number appears only in the list of the book's own series. Asking for the link first keeps
  // out books without a series, whose key might equal the missing one of the look. The number
  // takes up a line, so the title is then cut after two lines instead of three.
  const showsNumber = value.hasSeriesLink() && look.seriesKey === value.seriesKey;
  // Null means no stars at all, which is why the corner compares with null: a rating of 0 would
  // still be drawn. During a selection the dot replaces the stars, for books that aren't chosen
  // too, since false differs from undefined there.
  const stars = look.showsStars ? starsOfItem(value, reading) : null;
  return (
    <CardBox
      className={styles.card}
      style={{ "--unit": `${width / 16}px` } as CSSProperties}
      radius={16}
      shadowOpacity={0.05}
      shadowBlur={24}
      aria-pressed={isSelected}
      onTap={onTap}
      onLongPress={onLongPress}
    >
      <span className={styles.cover}>
        <BookCoverImage path={value.image} width={width / 2} />
        <span className={styles.marks}>
          {look.showsStatusIcon && <BookStatusIcon book={value} reading={reading} />}
          {value.wishlist && (
            <RoundIconBadge icon={faHeart} color="#f44336" label={translate("books.onWishlist")} />
          )}
        </span>
      </span>
      <span className={styles.corner}>
        {isSelected !== undefined ? (
          <CheckDot size={width / 7} isMarked={isSelected} />
        ) : (
          stars !== null && <StarRatingView rating={stars} size={width / 9} color="var(--star)" isVertical />
        )}
      </span>
      <div className={styles.words}>
        {showsNumber && <p className={styles.number}>{seriesNumberText(value)}</p>}
        <CutText lines={showsNumber ? 2 : 3} className={styles.title}>
          {value.title}
        </CutText>
      </div>
      {look.showsProgress && (
        <span className={styles.progress}>
          <ReadingProgressBar book={value} reading={reading} />
        </span>
      )}
    </CardBox>
  );
}
