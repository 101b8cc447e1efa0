import { faFolderOpen, faSliders } from "@fortawesome/free-solid-svg-icons";
import { useSettings } from "@/state/useSettings";
import { formatUserDate, localizedDateFormat } from "@/text/dates";
import { translate } from "@/text/texts";
import { pushPage } from "@/ui/navigation/navigator";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { EmptyResultView } from "@/ui/placeholders/EmptyResultView";
import { ReadingDayStrip } from "@/ui/strips/ReadingDayStrip";
import { useViewModel } from "@/ui/useViewModel";
import { GoalProgressCard } from "../goals/GoalProgressCard";
import { showDailyGoalInput } from "../goals/showDailyGoalInput";
import { SectionHeading } from "../SectionHeading";
import { DailyBookStatCard } from "./DailyBookStatCard";
import styles from "./DailyStatPage.module.css";
import { DailyStatViewModel } from "./DailyStatViewModel";
import { DailyTimelineList } from "./DailyTimelineList";

declare module "@/ui/navigation/screens" {
  interface Screens {
    daily_stat: object;
  }
}

function monthLabel(year: number, month: number, withYear: boolean): string {
  return localizedDateFormat(withYear ? "yMMMM" : "MMMM")(new Date(year, month - 1));
}

/** What was read on a day, and how far that was toward the daily goal. */
export default function DailyStatPage() {
  const { dateFormat } = useSettings();
  const [{ selectedDay, days, shown }, viewModel] = useViewModel(() => new DailyStatViewModel());
  const goal = shown?.goal?.value;
  return (
    <AppScaffold
      title={translate("stat.daily.title")}
      subtitle={translate("stat.daily.subtitle")}
      actions={[
        {
          icon: faSliders,
          label: translate("stat.daily.settings.title"),
          onTap: () => pushPage("daily_stat_setting"),
        },
      ]}
      isWide
      gap={24}
    >
      <ReadingDayStrip
        days={days}
        selected={selectedDay}
        onSelect={(day) => viewModel.selectDay(day)}
        loadEarlier={() => viewModel.loadEarlier()}
        monthLabel={monthLabel}
      />
      <div className={styles.day}>
        <h2 className={styles.date}>{formatUserDate(shown?.day ?? selectedDay, dateFormat)}</h2>
        {shown && (
          <>
            <GoalProgressCard
              unit={goal?.condition ?? "time"}
              target={goal?.goal ?? null}
              progress={shown.progress}
              duration={500}
              onTap={() => showDailyGoalInput(shown.goal)}
            />
            {shown.stats.length === 0 ? (
              <EmptyResultView
                className={styles.empty}
                icon={faFolderOpen}
                title={translate("errorNoReadLogs")}
              />
            ) : (
              <>
                <section>
                  <SectionHeading>{translate("stat.daily.books")}</SectionHeading>
                  {shown.stats.map((stat) => (
                    <DailyBookStatCard
                      key={`${stat.book.key} ${stat.read.nth}`}
                      stat={stat}
                      noteCount={shown.noteCounts.get(stat.book.key) ?? 0}
                    />
                  ))}
                </section>
                <section>
                  <SectionHeading>{translate("stat.daily.timeline")}</SectionHeading>
                  <DailyTimelineList entries={shown.timeline} />
                </section>
              </>
            )}
          </>
        )}
      </div>
    </AppScaffold>
  );
}
