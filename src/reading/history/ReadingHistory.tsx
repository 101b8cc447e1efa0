import { faPlus } from "@fortawesome/free-solid-svg-icons";
import { useCallback, useId, useMemo } from "react";
import type { BookEntry } from "@/model/books/BookEntry";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { IconTapButton } from "@/ui/buttons/IconTapButton";
import { LongList } from "@/ui/layout/LongList";
import { pushPage } from "@/ui/navigation/navigator";
import { ReadSessionState } from "../session/ReadSessionState";
import { DateHeader, EventRow } from "./HistoryRows";
import styles from "./HistoryRows.module.css";
import { showTimelineMenu } from "./showTimelineMenu";
import { readingTimeline } from "./timelineEntries";
import { type TimelineDateHeader, type TimelineRow, withDateHeaders } from "./withDateHeaders";

interface ReadingHistoryProps {
  book: BookEntry;
  reading: ReadRecordModel;
}

/** Everything that happened in a reading. What was left out can be added, and what is there can be corrected. */
export function ReadingHistory({ book, reading }: ReadingHistoryProps) {
  const { dateFormat, timeFormat24, percentWithDecimalPoints } = useSettings();
  const titleId = useId();
  const entries = useMemo(() => readingTimeline(book, reading), [book, reading]);
  const rows = useMemo(() => withDateHeaders(entries), [entries]);
  const renderRow = useCallback(
    (row: TimelineDateHeader | TimelineRow) =>
      "first" in row ? (
        <DateHeader header={row} datePattern={dateFormat} />
      ) : (
        <EventRow
          row={row}
          settings={{ timeFormat24, percentWithDecimalPoints }}
          onTap={() => showTimelineMenu(row.entry, entries)}
        />
      ),
    [entries, dateFormat, timeFormat24, percentWithDecimalPoints],
  );

  function addSession(): void {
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
