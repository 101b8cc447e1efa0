/*
 * Draws a month as a table with one row per week. Each row lays bars for runs of read days and for
 * streaks, and the day numbers come after them in the cell. With a daily streak the bars follow
 * the runs worked out beforehand; with a weekly one a week gets a bar over its whole width or
 * none.
 */
import type { CSSProperties } from "react";
import { isSameReadingDay } from "@/model/stats/readingDays";
import type { DayRun, StreakCalendarDay, StreakCalendarWeek } from "@/model/stats/streakCalendar";
import { weekdayKeys } from "@/model/stats/weekdayKeys";
import { useSettings } from "@/state/useSettings";
import { localizedDateFormat } from "@/text/dates";
import { lookupText, translate } from "@/text/texts";
import styles from "./StreakCalendarView.module.css";
import type { Streaks } from "./StreakViewModel";

/** The read days of a month; those that follow each other hang together. */
export function StreakCalendarView({ month, streaks }: { month: Date; streaks: Streaks }) {
  const { calendarDayOrder } = useSettings();
  return (
    <table className={styles.calendar}>
      <thead>
        <tr>
          {weekdayKeys(calendarDayOrder).map((key) => (
            <th key={key} scope="col" data-sunday={key === "sunday" || undefined}>
              {lookupText(key)}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {streaks.weeks.map((week) => (
          <Week key={week.days[0]!.date.getTime()} week={week} month={month} streaks={streaks} />
        ))}
      </tbody>
    </table>
  );
}

/**
 * Both ends are indexes into the week and inclusive.
 */
const WHOLE_WEEK: DayRun = { start: 0, end: 6 };

function Week({ week, month, streaks }: { week: StreakCalendarWeek; month: Date; streaks: Streaks }) {
  const { isWeekly, weeklyMinDays } = streaks;
  const { days } = week;
  // At least one read day is required, so a minimum of 0 doesn't mark an empty week. With a
  // minimum of 3, two read days leave the week unmarked.
  const isFull = days.filter((day) => day.isRead).length >= Math.max(weeklyMinDays, 1);
  const wholeWeek = isFull ? [WHOLE_WEEK] : [];
  const readRuns = isWeekly ? wholeWeek : week.readRuns;
  // The filter serves as a condition: a weekly streak bar needs a full week that also has some
  // streak run in it.
  const streakRuns = isWeekly ? wholeWeek.filter(() => week.streakRuns.length > 0) : week.streakRuns;
  return (
    <tr className={styles.week}>
      {days.map((day, index) => (
        <td key={day.date.getTime()}>
          {readRuns.map((run) => run.start === index && <Run key="read" run={run} className={styles.read} />)}
          {streakRuns.map(
            (run) => run.start === index && <Run key="streak" run={run} className={styles.streak} />,
          )}
          <Day
            day={day}
            month={month}
            isMarked={isWeekly ? isFull : day.isRead}
            hasDot={isWeekly && day.isRead}
          />
        </td>
      ))}
    </tr>
  );
}

/**
 * Sits in the cell of its first day and gets its length through the custom property: a run from 2
 * to 4 gives 3. The cast is needed because CSSProperties has no custom properties.
 */
function Run({ run: { start, end }, className }: { run: DayRun; className: string | undefined }) {
  return <span className={className} style={{ "--days": end - start + 1 } as CSSProperties} />;
}

interface DayProps {
  day: StreakCalendarDay;
  month: Date;
  /**
   * In a full week of a weekly streak this holds for unread days too, so hasDot tells the read
   * ones apart.
   */
  isMarked: boolean;
  hasDot: boolean;
}

function Day({ day: { date, isRead }, month, isMarked, hasDot }: DayProps) {
  // For an unread day the second entry is false and is filtered out of the label, leaving the date
  // alone.
  const words = [localizedDateFormat("yMMMd")(date), isRead && translate("stat.daily.active")];
  return (
    <span
      className={styles.day}
      role="img"
      aria-label={words.filter(Boolean).join(", ")}
      data-marked={isMarked || undefined}
      data-dot={hasDot || undefined}
      data-outside={date.getMonth() !== month.getMonth() || undefined}
      data-today={isSameReadingDay(date, Date.now()) || undefined}
    >
      {date.getDate()}
    </span>
  );
}
