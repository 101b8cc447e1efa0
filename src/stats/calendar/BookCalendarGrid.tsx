/*
 * Draws a month as weeks of day cells, each with its date and the covers of its books. The
 * settings are read once at the top and passed down, and they decide the order of weekdays, the
 * layout of covers and what is drawn on them. On the live calendar a day with books can be tapped,
 * which leads to the page of a book; on a picture the same cells are plain boxes.
 */
import type { CSSProperties } from "react";
import type { BookEntry } from "@/model/books/BookEntry";
import type { SettingsModel } from "@/model/settings/SettingsModel";
import { type BookCalendarDay, endedOnDay, weeksOfMonth } from "@/model/stats/bookCalendar";
import type { BookReadEntry } from "@/model/stats/bookEntries";
import { isSameReadingDay } from "@/model/stats/readingDays";
import { useSettings } from "@/state/useSettings";
import { localizedDateFormat } from "@/text/dates";
import { translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { StarRatingView } from "@/ui/charts/StarRatingView";
import { Icon } from "@/ui/icons/Icon";
import { readStatusIcon } from "@/ui/icons/readStatusIcon";
import { pushPage } from "@/ui/navigation/navigator";
import { CoverImageView } from "@/ui/pictures/CoverImageView";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { WeekdayNames } from "@/ui/strips/WeekdayNames";
import styles from "./BookCalendarGrid.module.css";
import { DayBookRow } from "./DayBookRow";

interface BookCalendarGridProps {
  days: readonly BookCalendarDay[];
  /** Opens the books of a day. Off on a picture of the calendar. */
  isInteractive?: boolean;
}

/**
 * Serves twice: as the most covers a stack shows, and as the count at which "gridAndStack" turns
 * from grid to stack. Four books stand in a grid, five in a stack.
 */
const MOST_IN_STACK = 5;
const MOST_IN_GRID = 16;

/** A month of covers. */
export function BookCalendarGrid({ days, isInteractive = true }: BookCalendarGridProps) {
  const settings = useSettings();
  return (
    <div className={styles.calendar} data-lines={settings.calendarShowVerticalBorder}>
      <WeekdayNames order={settings.calendarDayOrder} />
      {weeksOfMonth(days, settings.calendarDayOrder).map((week, row) => (
        <div key={String(row)} className={styles.week}>
          {week.map((day, place) => (
            <div key={String(place)} className={styles.place}>
              {day && <Day day={day} settings={settings} isInteractive={isInteractive} />}
            </div>
          ))}
        </div>
      ))}
    </div>
  );
}

interface DayProps {
  day: BookCalendarDay;
  settings: SettingsModel;
  isInteractive: boolean;
}

function Day({ day, settings, isInteractive }: DayProps) {
  const { date, entries } = day;
  // Shared by both forms of the cell below, so that a day looks the same whether or not it can be
  // tapped. Today is not marked on a picture.
  const look = {
    className: styles.day,
    "data-sunday": date.getDay() === 0,
    "data-today": isInteractive && isSameReadingDay(date, Date.now()),
  };
  const content = (
    <>
      <span className={styles.number}>{date.getDate()}</span>
      <Covers day={day} settings={settings} />
    </>
  );
  // Days without books stop here, so openDay can count on at least one entry.
  if (!isInteractive || entries.length === 0) return <div {...look}>{content}</div>;
  // The covers are cut off at a limit, but this spoken label names every book of the day. Stars
  // are added where the reading ended on this day and has a rating.
  const names = entries.map(({ book: { value }, read }) => {
    const hasStars = settings.calendarShowStars && read.star > 0 && endedOnDay(read, date);
    return hasStars ? `${value.title} (${translate("rating.stars", { count: read.star })})` : value.title;
  });
  return (
    <TapArea
      {...look}
      aria-label={`${localizedDateFormat("MMMd")(date)}: ${names.join(", ")}`}
      onTap={() => openDay(day)}
    >
      {content}
    </TapArea>
  );
}

/** The reader chooses among several books. */
async function openDay({ date, entries }: BookCalendarDay): Promise<void> {
  // A single book opens without a question. The picker may end without a choice, and then no page
  // is opened.
  const book =
    entries.length === 1
      ? entries[0]!.book
      : await showListPickerSheet<BookEntry>({
          title: translate("books.select"),
          options: entries.map((entry) => ({
            value: entry.book,
            title: entry.book.value.title,
            content: <DayBookRow entry={entry} day={date} />,
          })),
        });
  if (book) await pushPage("book_detail", { bookKey: book.key });
}

function Covers({ day: { date, entries }, settings }: Pick<DayProps, "day" | "settings">) {
  const layout = settings.calendarBooksOnOneDate;
  // The layout is settled before the cut, from the full number of books, since the limit itself
  // depends on it.
  const isGrid = layout === "grid" || (layout === "gridAndStack" && entries.length < MOST_IN_STACK);
  const shown = entries.slice(0, isGrid ? MOST_IN_GRID : MOST_IN_STACK);
  // The smallest square that holds the covers: 5 books need 3 columns and get a third of the width
  // each, 16 need 4 and get a quarter.
  const columns = isGrid ? Math.ceil(Math.sqrt(shown.length)) : 1;
  // A lone book is never a stack; it counts as a grid of one column and takes the full share of 1.
  // For an empty day the columns are 0, and Math.max below keeps the division from giving
  // Infinity.
  const isStack = !isGrid && shown.length > 1;
  return (
    <div
      className={styles.covers}
      data-layout={isStack ? "stack" : "grid"}
      style={{ "--share": isStack ? 0.7 : 1 / Math.max(columns, 1) } as CSSProperties}
    >
      {shown.map((entry, index) => (
        <CoverTile
          key={entry.book.key}
          entry={entry}
          day={date}
          settings={settings}
          // The first book lies on top, the last one in the corner.
          below={isStack ? (shown.length - 1 - index) / shown.length : 0}
        />
      ))}
    </div>
  );
}

interface CoverTileProps {
  entry: BookReadEntry;
  day: Date;
  settings: SettingsModel;
  /**
   * How far down the stack the cover lies, from 0 up to less than 1. Three covers get 2/3, 1/3 and
   * 0; in a grid all have 0.
   */
  below: number;
}

function CoverTile({ entry: { book, read }, day, settings, below }: CoverTileProps) {
  // A reading can put its book on several days, but its stars and status badge belong to the day
  // on which it ended.
  const isEnd = endedOnDay(read, day);
  return (
    <span
      className={styles.tile}
      data-stars={isEnd && settings.calendarShowStars}
      style={{ "--below": below } as CSSProperties}
    >
      <CoverImageView
        className={styles.cover}
        path={book.value.image}
        title={book.value.title}
        width="var(--cover-width)"
        height="var(--cover-height)"
      />
      {isEnd && settings.calendarShowStatusBadge && (
        <span className={styles.badge}>
          <Icon icon={readStatusIcon(read.status)} size={8} />
        </span>
      )}
      {isEnd && settings.calendarShowStars && (
        <StarRatingView rating={read.star} size={8} color="var(--star)" />
      )}
    </span>
  );
}
