import type { ReactNode } from "react";
import type { BookModel } from "@/model/BookModel";
import type { ReadRecordModel } from "@/model/ReadRecordModel";
import { doneOrdinalText } from "@/model/readCountText";
import { readDaysText } from "@/model/readDaysText";
import { readStatusIcon } from "@/model/readStatusIcon";
import type { SettingsModel } from "@/model/SettingsModel";
import { formatUserDate } from "@/text/dates";
import { lookupText, translate } from "@/text/texts";
import { CardBox } from "@/ui/cards/CardBox";
import { StarRatingView } from "@/ui/charts/StarRatingView";
import { Icon } from "@/ui/icons/Icon";
import { DateRangeText } from "@/ui/rows/DateRangeText";
import { ReadingProgressRow } from "./ReadingProgressRow";
import styles from "./readCards.module.css";
import { readingSummary } from "./readingSummary";
import { showReadingLogSheet } from "./showReadingLogSheet";

export interface ReadCardProps {
  book: BookModel;
  read: ReadRecordModel;
  settings: SettingsModel;
}

export function ReadingCard({ book, read, settings }: ReadCardProps) {
  return (
    <>
      <ReadingProgressRow book={book} settings={settings} />
      <SinceCard read={read} settings={settings} title={translate("books.readStatus.ing")}>
        {readDaysText(read)}
      </SinceCard>
    </>
  );
}

export function PausedReadCard({ read, settings }: ReadCardProps) {
  const title = translate("books.readStatus.paused");
  return (
    <SinceCard read={read} settings={settings} title={title}>
      {title}
    </SinceCard>
  );
}

export function DoneReadCard({ book, read, settings }: ReadCardProps) {
  return (
    <EndedReadCard read={read} settings={settings} title={doneOrdinalText(book, read)}>
      <StarRatingView rating={read.star} size={28} color="var(--secondary-text)" />
    </EndedReadCard>
  );
}

export function GiveUpReadCard({ read, settings }: ReadCardProps) {
  return (
    <EndedReadCard read={read} settings={settings} title={translate("books.readStatus.giveUp")}>
      <Icon icon={readStatusIcon(read.status)} size={24} color="var(--text-faint)" />
    </EndedReadCard>
  );
}

type PartProps = Omit<ReadCardProps, "book"> & { title: string; children: ReactNode };

function SinceCard({ read, settings, title, children }: PartProps) {
  const hasMore = readingSummary(read, settings.readingSpeedFormat).length > 0;
  return (
    <CardBox
      className={styles.card}
      radius={16}
      onTap={hasMore ? () => showReadingLogSheet(title, read) : undefined}
    >
      <p className={styles.soft}>
        {lookupText("fromDate", [formatUserDate(read.start, settings.dateFormat)])}
      </p>
      <p className={styles.large}>{children}</p>
    </CardBox>
  );
}

/** The reader's own words stand in the place of the title. */
function EndedReadCard({ read, settings, title, children }: PartProps) {
  return (
    <CardBox className={styles.card} radius={16}>
      <DateRangeText start={read.start} end={read.end} pattern={settings.dateFormat} />
      <p className={styles.comment}>
        <bdi>{read.comment || title}</bdi>
      </p>
      {children}
    </CardBox>
  );
}
