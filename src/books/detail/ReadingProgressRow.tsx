/*
 * Shows the progress of the present reading on a card: a large moving number, a second text beside
 * it and a bar when the length of the book is known. While the current page is still 0 or less, a
 * hint to tap is added. A tap hands the entry to logSession.
 */
import { faPen } from "@fortawesome/free-solid-svg-icons";
import type { BookEntry } from "@/model/books/BookEntry";
import { isLengthKnown, progressShare, progressText, progressValue } from "@/model/books/readingProgress";
import type { SettingsModel } from "@/model/settings/SettingsModel";
import { logSession } from "@/reading/session/logSession";
import { formatProgressValue } from "@/text/progress";
import { translate } from "@/text/texts";
import { CardBox } from "@/ui/cards/CardBox";
import { Icon } from "@/ui/icons/Icon";
import { AnimatedProgressBar } from "@/ui/motion/AnimatedProgressBar";
import { useCountedNumber } from "@/ui/motion/useCountedNumber";
import styles from "./readCards.module.css";

/**
 * Shared by the number and the bar, so that both move over the same span.
 */
const TIME = 700;

interface ReadingProgressRowProps {
  book: BookEntry;
  settings: SettingsModel;
}

/** How far the present reading has come; a tap records that it went on. */
export function ReadingProgressRow({ book: entry, settings }: ReadingProgressRowProps) {
  const book = entry.value;
  const { percentWithDecimalPoints, readingProgressDisplayMethod } = settings;
  // Only the large number uses this moving value; progressText and the bar are given the book's
  // present state.
  const position = useCountedNumber(progressValue(book), TIME);
  // The unit comes from the latest reading, and from the book itself only when there is no such
  // reading or it names no unit.
  const pageType = book.latestRead()?.pageType ?? book.pageType;
  return (
    <CardBox
      className={styles.card}
      radius={16}
      title={translate("readSession.add")}
      onTap={() => logSession(entry, "book")}
    >
      <p className={styles.progress}>
        <span className={styles.large}>
          {formatProgressValue(pageType, position, percentWithDecimalPoints)}
        </span>
        <span className={styles.soft}>
          {progressText(book, percentWithDecimalPoints, readingProgressDisplayMethod)}
        </span>
        <Icon icon={faPen} size={14} className={styles.pen} />
      </p>
      {isLengthKnown(book) && (
        <AnimatedProgressBar value={progressShare(book)} duration={TIME} delay={1} height={8} />
      )}
      {book.curPage <= 0 && <p className={styles.soft}>{translate("books.tapToEditPage")}</p>}
    </CardBox>
  );
}
