/*
 * Draws the top of a book's page from the book's own fields and two helper texts. The coloured
 * ground holds the series line, the title, the cover and the words beside it; the foot below holds
 * the star rating and the actions handed in by the caller. Parts without a value are left out, so
 * a book with only a title still gets a header.
 */
import type { ReactNode } from "react";
import type { BookModel } from "@/model/books/BookModel";
import { readCountText } from "@/model/books/readCountText";
import { seriesNumberText } from "@/model/books/seriesNumberText";
import { translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { StarRatingView } from "@/ui/charts/StarRatingView";
import { ReadingCardBackdrop } from "@/ui/headers/ReadingCardBackdrop";
import { usePage } from "@/ui/navigation/useRoute";
import { BookCoverImage } from "@/ui/pictures/BookCoverImage";
import { showPictureViewer } from "@/ui/pictures/showPictureViewer";
import { CutText } from "@/ui/words/CutText";
import styles from "./ReadingBookHeader.module.css";

interface ReadingBookHeaderProps {
  book: BookModel;
  /** Stand beside the foot of the cover. */
  actions: ReactNode;
}

/** The book at a glance. Its cover looks over the lower edge of the coloured ground. */
export function ReadingBookHeader({ book, actions }: ReadingBookHeaderProps) {
  // The rating is tested with a ternary below because React would print the digit 0 if a rating of
  // 0 stood before &&.
  const { image, title, authors, publisher, series, lastReadDoneStar } = book;
  // Gives the heading the id that belongs to the page it stands on.
  const page = usePage();
  const readCount = readCountText(book);
  // The series line needs both the series and this text; if either is missing, the whole line
  // goes.
  const seriesNumber = seriesNumberText(book);
  // Built once for both cases below: with an image it sits in a tap area that opens the viewer,
  // without one in a plain box, as there is no picture to open.
  const cover = <BookCoverImage path={image} width={100} className={styles.coverImage} />;
  return (
    <header>
      <div className={styles.ground}>
        <ReadingCardBackdrop overlap={400} />
        {series && seriesNumber && (
          <p className={styles.soft}>
            <bdi>{series.value.name}</bdi> {seriesNumber}
          </p>
        )}
        <h1 id={page.titleId} className={styles.title}>
          <bdi>{title}</bdi>
        </h1>
        <div className={styles.columns}>
          {image ? (
            <TapArea
              className={styles.cover}
              data-flies
              aria-label={translate("books.cover.open")}
              onTap={() => showPictureViewer({ path: image, alt: title })}
            >
              {cover}
            </TapArea>
          ) : (
            <div className={styles.cover}>{cover}</div>
          )}
          <div className={styles.words}>
            {authors.length > 0 && (
              <CutText lines={2} className={styles.names}>
                {authors.join(", ")}
              </CutText>
            )}
            {publisher && (
              <CutText lines={2} className={`${styles.names} ${styles.publisher}`}>
                {publisher}
              </CutText>
            )}
            {readCount && <p className={styles.readCount}>{readCount}</p>}
          </div>
        </div>
      </div>
      <div className={styles.foot}>
        {lastReadDoneStar ? <StarRatingView rating={lastReadDoneStar} size={20} color="var(--star)" /> : null}
        {actions}
      </div>
    </header>
  );
}
