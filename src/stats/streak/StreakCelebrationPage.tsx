/*
 * Celebrates a streak with a counter, a row of check marks for this week and a message. The streak
 * and its read days arrive as arguments and aren't counted again here, while the settings decide
 * between the daily and the weekly form. The weekly form adds a progress card and passes the
 * number of read days on to the choice of message; the daily form passes 0.
 */
import { faCircleQuestion } from "@fortawesome/free-regular-svg-icons";
import { isSameReadingDay } from "@/model/stats/readingDays";
import { streakMessageKey } from "@/model/stats/streakMessage";
import { isDayInStreak, isWeeklyStreakSetting } from "@/model/stats/streaks";
import { daysOfWeek } from "@/model/stats/weeks";
import { useSettings } from "@/state/useSettings";
import { localizedDateFormat } from "@/text/dates";
import { translate } from "@/text/texts";
import { StreakCounter } from "@/ui/motion/StreakCounter";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { AppScaffold } from "@/ui/page/AppScaffold";
import type { StreakChange } from "./StreakBloc";
import styles from "./StreakCelebrationPage.module.css";
import { StreakCheckMark } from "./StreakCheckMark";
import { StreakFire } from "./StreakFire";
import { showStreakInfoSheet } from "./showStreakInfoSheet";
import { WeeklyProgressCard } from "./WeeklyProgressCard";

/**
 * Adds the page's arguments to the shared map of screens, so that ScreenArgs can type them below.
 */
declare module "@/ui/navigation/screens" {
  interface Screens {
    current_streak: { args: StreakChange };
  }
}

/** Celebrates a streak that has grown. */
export default function StreakCelebrationPage({ streak, weekDays }: ScreenArgs<"current_streak">) {
  const settings = useSettings();
  const isWeekly = isWeeklyStreakSetting(settings);
  // The place in this list also staggers the check marks: the first waits 500, the third 500 + 200
  // * 2 = 900.
  const week = daysOfWeek(Date.now(), settings.calendarDayOrder);
  // A daily streak comes with empty weekDays, so its marks must be found from the range of the
  // streak. In a weekly one the listed days decide, so unread days of a week that counts stay
  // unchecked.
  const isChecked = (day: Date) =>
    isWeekly ? weekDays.some((read) => isSameReadingDay(read, day)) : isDayInStreak(streak, day);
  return (
    <AppScaffold
      gap={24}
      actions={[
        { icon: faCircleQuestion, label: translate("streak.info.title"), onTap: showStreakInfoSheet },
      ]}
    >
      <div className={styles.body}>
        <StreakFire />
        {/* A week that is not full yet begins at 0. */}
        <StreakCounter className={styles.count} from={Math.max(0, streak.count - 1)} to={streak.count} />
        <p className={styles.label}>{translate("streak.current")}</p>
        {isWeekly && (
          <WeeklyProgressCard
            readDays={weekDays.length}
            minDays={settings.weeklyStreakMinDays}
            isCelebration
          />
        )}
        <ol className={styles.week}>
          {week.map((day, index) => (
            <li key={day.getTime()} aria-current={isSameReadingDay(day, Date.now()) ? "date" : undefined}>
              <StreakCheckMark isChecked={isChecked(day)} delay={500 + 200 * index} />
              {localizedDateFormat("E")(day)}
            </li>
          ))}
        </ol>
        <p className={styles.message}>
          {translate(streakMessageKey(streak.count, isWeekly ? weekDays.length : 0))}
        </p>
      </div>
    </AppScaffold>
  );
}
