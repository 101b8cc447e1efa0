/*
 * Holds the cards of the reading history, one component for each state of a reading and one for
 * starting the next. They are put together from three shared pieces: a step card that offers an
 * action, a since card that shows the start date and opens the timeline, and an ended card that
 * shows the dates and the reader's comment. The state cards share the same props, so a caller can
 * choose one by status and render it without knowing which it is.
 */
import { faBookOpen, faPlay, faRotateRight, type IconDefinition } from "@fortawesome/free-solid-svg-icons";
import type { ReactNode } from "react";
import type { BookEntry } from "@/model/books/BookEntry";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { doneOrdinalText } from "@/model/books/readCountText";
import { readDaysText } from "@/model/books/readDaysText";
import type { SettingsModel } from "@/model/settings/SettingsModel";
import { openEndedReading, resumeReading, startReading } from "@/reading/steps/readingSteps";
import { formatUserDate } from "@/text/dates";
import { lookupText, translate } from "@/text/texts";
import { CardBox } from "@/ui/cards/CardBox";
import { StarRatingView } from "@/ui/charts/StarRatingView";
import { Icon } from "@/ui/icons/Icon";
import { readStatusIcon } from "@/ui/icons/readStatusIcon";
import { pushPage } from "@/ui/navigation/navigator";
import { DateRangeText } from "@/ui/rows/DateRangeText";
import { CutText } from "@/ui/words/CutText";
import { ReadingProgressRow } from "./ReadingProgressRow";
import styles from "./readCards.module.css";

export interface ReadCardProps {
  book: BookEntry;
  read: ReadRecordModel;
  settings: SettingsModel;
}

/**
 * Gives two cards side by side. The progress row is not handed the reading: it takes the latest
 * one from the book, whereas the since card uses the reading it is given.
 */
export function ReadingCard({ book, read, settings }: ReadCardProps) {
  return (
    <>
      <ReadingProgressRow book={book} settings={settings} />
      <SinceCard book={book} read={read} settings={settings}>
        {readDaysText(read)}
      </SinceCard>
    </>
  );
}

/**
 * The resume step acts on the book as a whole, and the since card after it shows a fixed word
 * where a reading under way shows its days.
 */
export function PausedReadCard({ book, read, settings }: ReadCardProps) {
  return (
    <>
      <StepCard icon={faPlay} title={translate("books.readResume.title")} onTap={() => resumeReading(book)} />
      <SinceCard book={book} read={read} settings={settings}>
        {translate("books.readStatus.paused")}
      </SinceCard>
    </>
  );
}

/** The first reading of a book, or another one. */
export function StartReadCard({ book }: { book: BookEntry }) {
  // True for an empty list as well, since every holds when there is nothing to test. A book with
  // one finished reading gets the icon and title for reading it again.
  const isFirst = book.value.reads.every(({ status }) => status === "NOT_STARTED");
  return (
    <StepCard
      icon={isFirst ? faBookOpen : faRotateRight}
      title={translate(isFirst ? "books.readStart.title" : "books.readOneMoreTime")}
      onTap={() => startReading(book)}
    />
  );
}

/**
 * The title is made from the book and the reading together, as its ordinal depends on the other
 * readings. It is seen only if the reader left no comment.
 */
export function DoneReadCard({ book, read, settings }: ReadCardProps) {
  return (
    <EndedReadCard book={book} read={read} settings={settings} title={doneOrdinalText(book.value, read)}>
      <StarRatingView rating={read.star} size={28} color="var(--star)" />
    </EndedReadCard>
  );
}

/**
 * A reading that was given up shows its status icon where a finished one has stars.
 */
export function GiveUpReadCard({ book, read, settings }: ReadCardProps) {
  return (
    <EndedReadCard book={book} read={read} settings={settings} title={translate("books.readStatus.giveUp")}>
      <Icon icon={readStatusIcon(read.status)} size={24} color="var(--text-faint)" />
    </EndedReadCard>
  );
}

interface StepCardProps {
  icon: IconDefinition;
  title: string;
  onTap: () => void;
}

/** What the reader can do next with the book. */
function StepCard({ icon, title, onTap }: StepCardProps) {
  return (
    <CardBox className={`${styles.card} ${styles.step}`} radius={16} onTap={onTap}>
      <Icon icon={icon} size={24} color="var(--primary-text)" />
      {title}
    </CardBox>
  );
}

/**
 * The props of a state card plus the content that it places inside a shared piece.
 */
type PartProps = ReadCardProps & { children: ReactNode };

/**
 * The children are the large line under the start date. A tap opens the timeline of this very
 * reading, not just of the book.
 */
function SinceCard({ book, read, settings, children }: PartProps) {
  return (
    <CardBox
      className={styles.card}
      radius={16}
      onTap={() => pushPage("read_timeline", { book, reading: read })}
    >
      <p className={styles.soft}>
        {lookupText("fromDate", [formatUserDate(read.start, settings.dateFormat)])}
      </p>
      <p className={styles.large}>{children}</p>
    </CardBox>
  );
}

/** The reader's own words stand in the place of the title. */
function EndedReadCard({ book, read, settings, title, children }: PartProps & { title: string }) {
  // An empty comment counts as none, so the title takes its place; either is cut after two lines.
  return (
    <CardBox className={styles.card} radius={16} onTap={() => openEndedReading(book, read)}>
      <DateRangeText start={read.start} end={read.end} pattern={settings.dateFormat} />
      <CutText lines={2} className={styles.comment}>
        {read.comment || title}
      </CutText>
      {children}
    </CardBox>
  );
}
