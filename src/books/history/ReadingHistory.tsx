/*
 * Shows one reading of a book as a timeline of sessions and events such as pauses, with a button
 * that adds a session. The book and reading become entries, the entries become rows with a header
 * before each date, and a long list draws those rows. A tap on an entry opens its menu, which is
 * also given the whole list of entries.
 */
import { faBookmark, faClock } from "@fortawesome/free-regular-svg-icons";
import {
  faBookOpen,
  faEllipsisVertical,
  faFlag,
  faMedal,
  faPause,
  faPlay,
  faPlus,
} from "@fortawesome/free-solid-svg-icons";
import { useCallback, useId, useMemo } from "react";
import type { BookModel } from "@/model/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { progressLogTexts } from "@/model/progressLogTexts";
import type { ReadRecordModel } from "@/model/ReadRecordModel";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { ReadSessionState } from "@/timer/session/ReadSessionState";
import { RoundIconBadge } from "@/ui/badges/RoundIconBadge";
import { IconTapButton } from "@/ui/buttons/IconTapButton";
import { CardBox } from "@/ui/cards/CardBox";
import { Icon } from "@/ui/icons/Icon";
import { LongList } from "@/ui/layout/LongList";
import { pushPage } from "@/ui/navigation/navigator";
import { TimelineEntryView } from "@/ui/rows/TimelineEntryView";
import styles from "./ReadingHistory.module.css";
import { showTimelineMenu } from "./showTimelineMenu";
import { readingTimeline, type TimelineEntry } from "./timelineEntries";
import { type TimelineDateHeader, type TimelineRow, withDateHeaders } from "./withDateHeaders";

interface ReadingHistoryProps {
  book: KeyedRecord<string, BookModel>;
  reading: ReadRecordModel;
}

/**
 * The keys are the kinds of entries other than sessions; a new kind needs an icon here and a text
 * under "books.timeline.".
 */
const icons = { start: faBookOpen, pause: faPause, resume: faPlay, done: faMedal, giveUp: faFlag };

/** Everything that happened in a reading. What was left out can be added, and what is there can be corrected. */
export function ReadingHistory({ book, reading }: ReadingHistoryProps) {
  const { dateFormat, timeFormat24, percentWithDecimalPoints } = useSettings();
  const titleId = useId();
  // Worked out again only when the book or the reading is another object, so a change made inside
  // the same object wouldn't show up.
  const entries = useMemo(() => readingTimeline(book, reading), [book, reading]);
  // Depends on the date format as well, because the headers hold dates that are already formatted.
  const rows = useMemo(() => withDateHeaders(entries, dateFormat), [entries, dateFormat]);
  // Headers and entries share one list; only the rows of entries have an "entry" property, and
  // that decides which of the two is drawn. The function stays the same until the entries or a
  // setting it uses change, so every value it reads from outside has to be among the dependencies.
  const renderRow = useCallback(
    (row: TimelineDateHeader | TimelineRow) =>
      "entry" in row ? (
        <div className={styles.row} data-last={row.isLastOfDate}>
          <div className={styles.mark}>
            <RoundIconBadge icon={iconOf(row.entry)} size={32} />
          </div>
          <CardBox
            className={styles.card}
            radius={16}
            shadowOpacity={0.05}
            onTap={() => showTimelineMenu(row.entry, entries)}
          >
            <TimelineEntryView
              time={row.entry.time}
              start={"start" in row.entry ? row.entry.start : null}
              content={contentOf(row.entry, percentWithDecimalPoints)}
              has24Hours={timeFormat24}
            />
            <Icon icon={faEllipsisVertical} size={16} color="var(--text-faint)" />
          </CardBox>
        </div>
      ) : (
        <h3 className={styles.date}>
          <bdi>{row.date}</bdi> <span className={styles.day}>{row.text}</span>
        </h3>
      ),
    [entries, timeFormat24, percentWithDecimalPoints],
  );

  function addSession(): void {
    // A session added to a finished reading gets the time of its end, so that it doesn't land on
    // today's date long afterwards. An end of 0 means that the reading is still open, and the
    // current time is taken.
    const sessionTime = reading.end > 0 ? new Date(reading.end) : new Date();
    const session = ReadSessionState.init(book, 0, { reading, sessionTime, suppressResult: true });
    pushPage("read_session_save", { session });
  }

  return (
    <section aria-labelledby={titleId}>
      <div className={styles.header}>
        <h2 id={titleId} className={styles.title}>
          {translate("books.timeline.title")}
        </h2>
        <IconTapButton
          icon={faPlus}
          label={translate("readSession.add")}
          background="var(--card-bg)"
          onTap={addSession}
        />
      </div>
      <LongList entries={rows} renderItem={renderRow} estimatedHeight={88} />
    </section>
  );
}

function iconOf(entry: TimelineEntry) {
  if (entry.kind !== "session") return icons[entry.kind];
  // A session without measured time, with 0 seconds, gets a bookmark instead of a clock.
  return entry.seconds > 0 ? faClock : faBookmark;
}

function contentOf(entry: TimelineEntry, withDecimals: boolean) {
  if (entry.kind !== "session") return translate(`books.timeline.${entry.kind}`);
  // The entry has no page type of its own at this level, so that of its reading is added; it
  // decides how the progress is worded.
  return progressLogTexts({ ...entry, pageType: entry.reading.pageType }, withDecimals);
}
