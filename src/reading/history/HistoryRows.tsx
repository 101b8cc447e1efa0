import { faBookmark, faClock } from "@fortawesome/free-regular-svg-icons";
import {
  faBookOpen,
  faEllipsisVertical,
  faFlag,
  faMedal,
  faPause,
  faPlay,
} from "@fortawesome/free-solid-svg-icons";
import { progressLogTexts } from "@/model/books/progressLogTexts";
import { readingDaysText } from "@/model/books/readDaysText";
import type { SettingsModel } from "@/model/settings/SettingsModel";
import { dateFormatWithoutYear, formatUserDate } from "@/text/dates";
import { translate } from "@/text/texts";
import { RoundIconBadge } from "@/ui/badges/RoundIconBadge";
import { CardBox } from "@/ui/cards/CardBox";
import { Icon } from "@/ui/icons/Icon";
import { TimelineEntryView } from "@/ui/rows/TimelineEntryView";
import styles from "./HistoryRows.module.css";
import type { SessionEntry } from "./timelineEntries";
import type { TimelineDateHeader, TimelineRow } from "./withDateHeaders";

const icons = { start: faBookOpen, pause: faPause, resume: faPlay, done: faMedal, giveUp: faFlag };

interface DateHeaderProps {
  header: TimelineDateHeader;
  /** The reader's date format, one of the stored patterns. */
  datePattern: string;
}

/** A date, and which day of the reading it was. */
export function DateHeader({ header, datePattern }: DateHeaderProps) {
  const { time, reading } = header.first;
  const isThisYear = new Date(time).getFullYear() === new Date().getFullYear();
  const pattern = (isThisYear && dateFormatWithoutYear(datePattern)) || datePattern;
  const start = reading.start < 1 ? null : new Date(reading.start);
  // Also a pause that ended on this date is over by then.
  const evening = time < 1 ? null : new Date(new Date(time).setHours(23, 59, 59, 999));
  return (
    <h3 className={styles.date}>
      <bdi>{formatUserDate(time, pattern)}</bdi>{" "}
      <span className={styles.day}>{readingDaysText(start, reading.readPauseList, evening)}</span>
    </h3>
  );
}

type Look = Pick<SettingsModel, "timeFormat24" | "percentWithDecimalPoints">;

interface EventRowProps {
  row: TimelineRow;
  settings: Look;
  onTap: () => void;
}

export function EventRow({ row: { entry, isLastOfDate }, settings, onTap }: EventRowProps) {
  const isSession = entry.kind === "session";
  const sessionIcon = isSession && entry.seconds > 0 ? faClock : faBookmark;
  return (
    <div className={styles.row} data-last={isLastOfDate}>
      <div className={styles.mark}>
        <RoundIconBadge icon={isSession ? sessionIcon : icons[entry.kind]} size={32} />
      </div>
      <CardBox className={styles.card} radius={16} shadowOpacity={0.05} onTap={onTap}>
        <TimelineEntryView
          time={entry.time}
          start={isSession ? entry.start : null}
          content={isSession ? progressOf(entry, settings) : translate(`books.timeline.${entry.kind}`)}
          has24Hours={settings.timeFormat24}
        />
        <Icon icon={faEllipsisVertical} size={16} color="var(--text-faint)" />
      </CardBox>
    </div>
  );
}

function progressOf(session: SessionEntry, { percentWithDecimalPoints }: Look) {
  return progressLogTexts({ ...session, pageType: session.reading.pageType }, percentWithDecimalPoints);
}
