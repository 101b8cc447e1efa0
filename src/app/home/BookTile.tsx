import { faNoteSticky } from "@fortawesome/free-regular-svg-icons";
import { faPen, faStopwatch } from "@fortawesome/free-solid-svg-icons";
import { openBook } from "@/books/items/openBook";
import type { BookEntry } from "@/model/books/BookEntry";
import { readCountText } from "@/model/books/readCountText";
import { readDaysText } from "@/model/books/readDaysText";
import { isLengthKnown, progressShare, progressText, progressValue } from "@/model/books/readingProgress";
import { remainingTimeText } from "@/model/books/remainingTimeText";
import { addNote } from "@/notes/addNote";
import { logSession } from "@/reading/session/logSession";
import { useSettings } from "@/state/useSettings";
import { formatUserDate } from "@/text/dates";
import { formatProgressValue } from "@/text/progress";
import { lookupText, translate, translateCount } from "@/text/texts";
import { openReadTimer } from "@/timer/openReadTimer";
import { IconActionPill } from "@/ui/buttons/IconActionPill";
import { TapArea } from "@/ui/buttons/TapArea";
import { CardBox } from "@/ui/cards/CardBox";
import { Icon } from "@/ui/icons/Icon";
import { AnimatedProgressBar } from "@/ui/motion/AnimatedProgressBar";
import { cubicBezier } from "@/ui/motion/cubicBezier";
import { useCountedNumber } from "@/ui/motion/useCountedNumber";
import { BookCoverImage } from "@/ui/pictures/BookCoverImage";
import { useViewModel } from "@/ui/useViewModel";
import { CutText } from "@/ui/words/CutText";
import styles from "./BookTile.module.css";
import { NoteCountViewModel } from "./NoteCountViewModel";

interface BookTileProps {
  book: BookEntry;
  /** Whether it stands in the middle: then its figures come in. */
  isCurrent: boolean;
}

const COUNT_TIME = 1500;
const easeInOut = cubicBezier(0.42, 0, 0.58, 1);
const restThenCount = (time: number) => easeInOut(Math.max((time - 0.3) / 0.7, 0));

/** A book that is being read, with how far its reader has come. */
export function BookTile({ book: entry, isCurrent }: BookTileProps) {
  const { key, value: book } = entry;
  const settings = useSettings();
  const { percentWithDecimalPoints, readingProgressDisplayMethod, dateFormat } = settings;
  const [{ noteCount }] = useViewModel(() => new NoteCountViewModel(key));
  const position = useCountedNumber(isCurrent ? progressValue(book) : 0, COUNT_TIME, restThenCount);
  const read = book.latestRead();
  const start = read?.start ? formatUserDate(read.start, dateFormat) : "?";
  const timeLeft = remainingTimeText(read);
  return (
    <div className={styles.tile} data-current={isCurrent || undefined}>
      <CardBox className={styles.card} label={book.title} onTap={() => openBook({ key })}>
        <div className={styles.head}>
          <span className={styles.cover}>
            <BookCoverImage path={book.image} title={book.title} width={100} />
          </span>
          <div className={styles.facts}>
            <p>{lookupText("fromDate", [start])}</p>
            <p>{readCountText(book)}</p>
            <p className={styles.notes}>
              <Icon icon={faNoteSticky} size={14} />
              {noteCount !== null && translateCount("notes.count", noteCount)}
            </p>
          </div>
        </div>
        <CutText as="h2" lines={2} className={styles.title}>
          {book.title}
        </CutText>
        <div className={styles.progress}>
          <span className={styles.days}>{read && readDaysText(read)}</span>
          <TapArea
            className={styles.position}
            title={translate("readSession.add")}
            onTap={() => logSession(entry, "home")}
          >
            <span>
              {formatProgressValue(read?.pageType ?? book.pageType, position, percentWithDecimalPoints)}
              <span className={styles.total}>
                {progressText(book, percentWithDecimalPoints, readingProgressDisplayMethod)}
              </span>
            </span>
            <Icon icon={faPen} size={12} className={styles.pen} />
          </TapArea>
        </div>
        <div className={styles.bar}>
          {isLengthKnown(book) && (
            <AnimatedProgressBar
              value={isCurrent ? progressShare(book) : 0}
              duration={COUNT_TIME}
              height={8}
            />
          )}
        </div>
      </CardBox>
      <IconActionPill
        className={styles.actions}
        items={[
          {
            icon: "images/icon_svg/stopwatch.svg",
            label: translate("readTimer.title"),
            onTap: () => openReadTimer(entry, "home"),
          },
          {
            icon: "images/icon_svg/note_add.svg",
            label: translate("notes.add"),
            onTap: () => addNote(entry),
          },
        ]}
      />
      {settings.homeShowRemainTimeInIngBooks && (
        <p className={styles.timeLeft} data-known={timeLeft !== "" || undefined}>
          <Icon icon={faStopwatch} size={14} />
          {timeLeft}
        </p>
      )}
    </div>
  );
}
