import { faHeart, faStar } from "@fortawesome/free-solid-svg-icons";
import type { ReactNode } from "react";
import type { BookEntry } from "@/model/books/BookEntry";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { readStatusLabel } from "@/model/books/ReadStatus";
import { seriesNumberText } from "@/model/books/seriesNumberText";
import { formatNumberCompact } from "@/text/numbers";
import { translate } from "@/text/texts";
import { RoundIconBadge } from "../badges/RoundIconBadge";
import { CardBox } from "../cards/CardBox";
import { CheckDot } from "../icons/CheckDot";
import { Icon } from "../icons/Icon";
import { readStatusIcon } from "../icons/readStatusIcon";
import { BookCoverImage } from "../pictures/BookCoverImage";
import { CutText } from "../words/CutText";
import styles from "./BookCard.module.css";

interface BookCardProps {
  book: BookEntry;
  /** Further lines below the names. */
  children?: ReactNode;
  /** The reading whose status or star is shown. */
  reading?: ReadRecordModel | null;
  showsStatus?: boolean;
  showsStar?: boolean;
  showsCreators?: boolean;
  showsPublisher?: boolean;
  /** Names the book's series, with its number. */
  showsSeries?: boolean;
  /** The series whose list this is: of its books, only the number is shown. */
  seriesKeyOfList?: string;
  /** A short text for the corner, such as the number of the reading. */
  badge?: string;
  /** While books are being selected: whether this one is. */
  isSelected?: boolean;
  onTap?: (book: BookEntry) => void;
  onLongPress?: (book: BookEntry) => void;
  /** For another margin. */
  className?: string;
}

/** A book in a list; its cover looks over the upper edge of the card. */
export function BookCard(props: BookCardProps) {
  const { book, children, reading, badge, isSelected, onTap, onLongPress, className = "" } = props;
  const { image, title, authors, publisher, wishlist } = book.value;
  const series = seriesLine(props);
  const hasCorner = isSelected !== undefined || Boolean(badge);
  return (
    <CardBox
      className={`${styles.card} ${className}`}
      radius={8}
      shadowOpacity={0.05}
      aria-pressed={isSelected}
      onTap={onTap && (() => onTap(book))}
      onLongPress={onLongPress && (() => onLongPress(book))}
    >
      <span className={styles.cover}>
        <BookCoverImage path={image} width={80} />
      </span>
      <span className={styles.marks}>
        {props.showsStar && reading && reading.star > 0 && <StarMark star={reading.star} />}
        {wishlist && <RoundIconBadge icon={faHeart} color="#f44336" label={translate("books.onWishlist")} />}
      </span>
      <div className={styles.words} data-corner={hasCorner}>
        {series && <CutText lines={4}>{series}</CutText>}
        <CutText lines={4} className={styles.title}>
          {title}
        </CutText>
        {props.showsCreators && authors.length > 0 && <CutText lines={4}>{authors.join(", ")}</CutText>}
        {props.showsPublisher && publisher && <CutText lines={4}>{publisher}</CutText>}
        {children}
      </div>
      {hasCorner && (
        <span className={styles.corner}>
          {isSelected === undefined ? (
            <span className={styles.badge}>{badge}</span>
          ) : (
            <CheckDot size={24} isMarked={isSelected} />
          )}
        </span>
      )}
      {props.showsStatus && reading && (
        <span className={styles.status}>
          <Icon icon={readStatusIcon(reading.status)} size={14} />
          {readStatusLabel(reading.status)}
        </span>
      )}
    </CardBox>
  );
}

function seriesLine({ book, seriesKeyOfList, showsSeries }: BookCardProps): string {
  const { seriesKey, series } = book.value;
  const number = seriesNumberText(book.value);
  if (seriesKeyOfList && seriesKeyOfList === seriesKey) return number;
  return showsSeries && series && number ? `${series.value.name} ${number}` : "";
}

function StarMark({ star }: { star: number }) {
  return (
    <span className={styles.star} role="img" aria-label={translate("rating.stars", { count: star })}>
      <Icon icon={faStar} size={14} color="var(--star)" />
      {formatNumberCompact(star)}
    </span>
  );
}
