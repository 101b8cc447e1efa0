import { faBookmark, faClock, faFolderOpen } from "@fortawesome/free-regular-svg-icons";
import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import { sumOf } from "@/model/stats/readingTallies";
import { useSettings } from "@/state/useSettings";
import { DailyStatCardViewModel } from "@/stats/day/DailyStatCardViewModel";
import { type GoalProgress, goalRatio } from "@/stats/goals/GetDailyGoalProgressUseCase";
import { formatUserDate } from "@/text/dates";
import { formatReadTime } from "@/text/durations";
import { formatPageValue, formatPercentValue } from "@/text/progress";
import { translate } from "@/text/texts";
import { ProgressRingView } from "@/ui/charts/ProgressRingView";
import { Icon } from "@/ui/icons/Icon";
import { pushPage } from "@/ui/navigation/navigator";
import { useViewModel } from "@/ui/useViewModel";
import styles from "./DailyStatCard.module.css";
import { HomeCardFrame } from "./HomeCardFrame";

/** How much was read today, and how far that is toward the daily goal. */
export function DailyStatCard() {
  const { dateFormat } = useSettings();
  const [{ today }] = useViewModel(() => new DailyStatCardViewModel());
  return (
    <HomeCardFrame
      title={translate("stat.daily.title")}
      subtitle={formatUserDate(new Date(), dateFormat)}
      trailing={
        <ProgressRingView progress={today?.goal ? goalRatio(today) : null} size={50} duration={500} />
      }
      onTap={() => pushPage("daily_stat")}
    >
      <div className={styles.lines}>{today && <Figures today={today} />}</div>
    </HomeCardFrame>
  );
}

function Figures({ today: { stats } }: { today: GoalProgress }) {
  const { percentWithDecimalPoints } = useSettings();
  const pages = sumOf(stats, (stat) => stat.pages);
  const seconds = sumOf(stats, (stat) => stat.seconds);
  const share = sumOf(stats, (stat) => stat.percent);
  const percent = formatPercentValue(share, percentWithDecimalPoints);
  // A book can have been marked as finished without any reading on that day.
  const hasRead = pages > 0 || seconds > 0 || share > 0;
  if (!hasRead) return <Line icon={faFolderOpen}>{translate("errorNoReadLogs")}</Line>;
  const page = formatPageValue(Math.floor(pages), { plural: true });
  // Books of unknown length have no share.
  const amount = share > 0 ? translate("goal.page.withPercent", { page, percent }) : page;
  return (
    <>
      <p>{translate("goal.readToday")}</p>
      <Line icon={faBookmark}>{pages > 0 ? amount : percent}</Line>
      {seconds >= 1 && <Line icon={faClock}>{formatReadTime(seconds)}</Line>}
    </>
  );
}

function Line({ icon, children }: { icon: IconDefinition; children: string }) {
  return (
    <p className={styles.line}>
      <Icon icon={icon} size={14} color="var(--text-faint)" />
      <bdi>{children}</bdi>
    </p>
  );
}
