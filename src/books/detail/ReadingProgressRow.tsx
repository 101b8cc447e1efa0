import type { BookModel } from "@/model/BookModel";
import { progressShare, progressText, progressValue } from "@/model/readingProgress";
import type { SettingsModel } from "@/model/SettingsModel";
import { formatProgressValue } from "@/text/progress";
import { CardBox } from "@/ui/cards/CardBox";
import { AnimatedProgressBar } from "@/ui/motion/AnimatedProgressBar";
import { useCountedNumber } from "@/ui/motion/useCountedNumber";
import styles from "./readCards.module.css";

const TIME = 700;

/** How far the present reading has come. */
export function ReadingProgressRow({ book, settings }: { book: BookModel; settings: SettingsModel }) {
  const { percentWithDecimalPoints, readingProgressDisplayMethod } = settings;
  const position = useCountedNumber(progressValue(book), TIME);
  const pageType = book.latestRead()?.pageType ?? book.pageType;
  return (
    <CardBox className={styles.card} radius={16}>
      <p className={styles.progress}>
        <span className={styles.large}>
          {formatProgressValue(pageType, position, percentWithDecimalPoints)}
        </span>
        <span className={styles.soft}>
          {progressText(book, percentWithDecimalPoints, readingProgressDisplayMethod)}
        </span>
      </p>
      <AnimatedProgressBar value={progressShare(book)} duration={TIME} delay={1} height={8} />
    </CardBox>
  );
}
