import { faCircleQuestion } from "@fortawesome/free-regular-svg-icons";
import { faFire, faSliders, faTrophy, type IconDefinition } from "@fortawesome/free-solid-svg-icons";
import type { StreakResult } from "@/model/stats/streaks";
import { useSettings } from "@/state/useSettings";
import { formatUserDate } from "@/text/dates";
import { translate } from "@/text/texts";
import { Icon } from "@/ui/icons/Icon";
import { pushPage } from "@/ui/navigation/navigator";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { MonthNavigator } from "@/ui/rows/MonthNavigator";
import { useViewModel } from "@/ui/useViewModel";
import { SectionHeading } from "../SectionHeading";
import { StreakCalendarView } from "./StreakCalendarView";
import styles from "./StreakPage.module.css";
import { StreakViewModel } from "./StreakViewModel";
import { showStreakInfoSheet } from "./showStreakInfoSheet";
import { streakLengthText } from "./streakLengthText";
import { WeeklyProgressCard } from "./WeeklyProgressCard";

declare module "@/ui/navigation/screens" {
  interface Screens {
    streak: object;
  }
}

/** The streak that stands, the longest one, and the read days of each month. */
export default function StreakPage() {
  const [{ month, streaks }, viewModel] = useViewModel(() => new StreakViewModel());
  return (
    <AppScaffold
      title={translate("streak.title")}
      gap={24}
      actions={[
        { icon: faCircleQuestion, label: translate("streak.info.title"), onTap: showStreakInfoSheet },
        {
          icon: faSliders,
          label: translate("streakSettings.type.label"),
          onTap: () => pushPage("streak_setting"),
        },
      ]}
    >
      {streaks && (
        <div className={styles.body}>
          <StreakCard
            title={translate("streak.current")}
            icon={faFire}
            color="#f44336"
            streak={streaks.current}
            isWeekly={streaks.isWeekly}
          />
          {streaks.isWeekly && (
            <WeeklyProgressCard readDays={streaks.readDaysThisWeek} minDays={streaks.weeklyMinDays} />
          )}
          {streaks.longest.count > 0 && (
            <StreakCard
              title={translate("streak.best")}
              icon={faTrophy}
              color="#f2b90c"
              streak={streaks.longest}
              isWeekly={streaks.isWeekly}
            />
          )}
          <section className={styles.calendar}>
            <SectionHeading>{translate("streak.calendar")}</SectionHeading>
            <MonthNavigator month={month} onChange={(date) => viewModel.showMonth(date)} iconSize={16} />
            <StreakCalendarView month={month} streaks={streaks} />
          </section>
        </div>
      )}
    </AppScaffold>
  );
}

interface StreakCardProps {
  title: string;
  icon: IconDefinition;
  color: string;
  streak: StreakResult;
  isWeekly: boolean;
}

function StreakCard({ title, icon, color, streak, isWeekly }: StreakCardProps) {
  const { dateFormat } = useSettings();
  const { count } = streak;
  const [firstDay, lastDay] = [streak.first, streak.last].map((day) => formatUserDate(day, dateFormat));
  return (
    <section className={styles.card}>
      <h2>{title}</h2>
      <p className={styles.count}>
        <Icon icon={icon} size={24} color={color} />
        {streakLengthText(count, isWeekly)}
      </p>
      {count > 0 && (
        <p className={styles.dates}>
          <span>{firstDay}</span>
          {lastDay !== firstDay && (
            <>
              {" - "}
              <span>{lastDay}</span>
            </>
          )}
        </p>
      )}
    </section>
  );
}
