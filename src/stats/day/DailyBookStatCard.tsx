import { faNoteSticky } from "@fortawesome/free-regular-svg-icons";
import { faBookmark, faGaugeHigh, faMedal, type IconDefinition } from "@fortawesome/free-solid-svg-icons";
import { openBook } from "@/books/items/openBook";
import { haveReadText } from "@/model/goals/goalTexts";
import type { DailyBookStat } from "@/model/stats/dailyBookStats";
import { useSettings } from "@/state/useSettings";
import { numberFormatWithFallback, withPercentSign } from "@/text/numbers";
import { formatProgressValue } from "@/text/progress";
import { translate, translateCount } from "@/text/texts";
import { Icon } from "@/ui/icons/Icon";
import { BookCard } from "@/ui/rows/BookCard";
import styles from "./DailyBookStatCard.module.css";
import { readingSpeedText } from "./dayReadingSpeed";

interface DailyBookStatCardProps {
  stat: DailyBookStat;
  noteCount: number;
}

/** What a book came to on a day. */
export function DailyBookStatCard({ stat, noteCount }: DailyBookStatCardProps) {
  const { percentWithDecimalPoints, readingSpeedFormat } = useSettings();
  const { book, read, progressBefore, progressEnd, pages, percent, seconds, finishedToday } = stat;
  const position = (value: number) => formatProgressValue(read.pageType, value, percentWithDecimalPoints);
  const [from, to] = [position(progressBefore), position(progressEnd)];
  // A short way can begin and end within one episode or percent.
  const hasRange = read.pageType !== "TIME" && progressBefore < progressEnd && from !== to;
  const gain = gainText(read.pageType, pages, percent);
  const speed = readingSpeedText(stat, readingSpeedFormat);
  return (
    <BookCard className={styles.card} book={book} reading={read} onTap={({ key }) => openBook({ key })}>
      <div className={styles.figures}>
        {finishedToday && <Figure icon={faMedal}>{translate("books.timeline.done")}</Figure>}
        {hasRange && <p>{`${from} ~ ${to}`}</p>}
        {seconds >= 1 && <p>{haveReadText("time", seconds, percentWithDecimalPoints)}</p>}
        {gain && <Figure icon={faBookmark}>{gain}</Figure>}
        {speed && <Figure icon={faGaugeHigh}>{speed}</Figure>}
        {noteCount > 0 && <Figure icon={faNoteSticky}>{translateCount("notes.count", noteCount)}</Figure>}
      </div>
    </BookCard>
  );
}

/** Books of unknown length have no share, and those without pages no more than that. */
function gainText(pageType: string, pages: number, percent: number): string {
  const share = percent > 0 ? withPercentSign(numberFormatWithFallback("#,##0.00").format(percent)) : "";
  if (pages <= 0) return share && `+${share}`;
  const unit = pageType === "EPISODE" ? "EPISODE" : "PAGE";
  const amount = `+${formatProgressValue(unit, Math.floor(pages), false, { plural: true })}`;
  return share ? `${amount} (${share})` : amount;
}

function Figure({ icon, children }: { icon: IconDefinition; children: string }) {
  return (
    <p className={styles.figure}>
      <Icon icon={icon} size={11} color="var(--text-faint)" />
      <bdi>{children}</bdi>
    </p>
  );
}
