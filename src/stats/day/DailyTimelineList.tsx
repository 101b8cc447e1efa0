import { progressLogTexts } from "@/model/books/progressLogTexts";
import type { TimelineEntry } from "@/reading/history/timelineEntries";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { CoverImageView } from "@/ui/pictures/CoverImageView";
import { TimelineEntryView } from "@/ui/rows/TimelineEntryView";
import styles from "./DailyTimelineList.module.css";

/** How a day went, from book to book. */
export function DailyTimelineList({ entries }: { entries: readonly TimelineEntry[] }) {
  return (
    <ol className={styles.list}>
      {entries.map((entry, index) => (
        <Row
          // biome-ignore lint/suspicious/noArrayIndexKey: the list is made anew with each day
          key={index}
          entry={entry}
          isFirst={entries[index - 1]?.book.key !== entry.book.key}
          isLast={entries[index + 1]?.book.key !== entry.book.key}
        />
      ))}
    </ol>
  );
}

/** `isFirst` and `isLast` among those of one book in a row. */
function Row({ entry, isFirst, isLast }: { entry: TimelineEntry; isFirst: boolean; isLast: boolean }) {
  const { timeFormat24, percentWithDecimalPoints } = useSettings();
  const { title, image } = entry.book.value;
  const isSession = entry.kind === "session";
  return (
    <li className={styles.row} data-last={isLast}>
      <div className={styles.mark}>
        {isFirst ? (
          <CoverImageView path={image} width={40} height={40} radius={40} />
        ) : (
          <span className={styles.dot} />
        )}
      </div>
      <div className={styles.words}>
        {isFirst && (
          <p className={styles.title}>
            <bdi>{title}</bdi>
          </p>
        )}
        <TimelineEntryView
          time={entry.time}
          start={isSession ? entry.start : null}
          content={
            isSession
              ? progressLogTexts({ ...entry, pageType: entry.reading.pageType }, percentWithDecimalPoints)
              : translate(`books.timeline.${entry.kind}`)
          }
          has24Hours={timeFormat24}
        />
      </div>
    </li>
  );
}
