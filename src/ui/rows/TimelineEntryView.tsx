import type { ProgressLogTexts } from "@/model/books/progressLogTexts";
import { formatUserDate, timePattern } from "@/text/dates";
import styles from "./TimelineEntryView.module.css";

interface TimelineEntryViewProps {
  /** When it happened; of a session, when it ended. */
  time: Date | number | null;
  /** When a session began. */
  start?: Date | number | null;
  /** What happened, or how far a session went. */
  content: string | ProgressLogTexts;
  /** The reader's setting for times of day. */
  has24Hours: boolean;
}

/** One thing that happened in a reading, with its time. */
export function TimelineEntryView({ time, start, content, has24Hours }: TimelineEntryViewProps) {
  const times = (start ? [start, time] : [time]).map((each) => formatUserDate(each, timePattern(has24Hours)));
  return (
    <div>
      <p className={styles.time}>
        <bdi>{[...new Set(times)].join(" - ")}</bdi>
      </p>
      {typeof content === "string" ? <p className={styles.event}>{content}</p> : <Session {...content} />}
    </div>
  );
}

function Session({ duration, value, change }: ProgressLogTexts) {
  return (
    <div className={styles.session}>
      {duration && <p>{duration}</p>}
      {value && change && (
        <p>
          <span className={styles.event}>{value}</span> <bdi className={styles.change}>{change.trim()}</bdi>
        </p>
      )}
    </div>
  );
}
