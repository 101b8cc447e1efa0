import { monthBars } from "@/model/stats/months";
import { sumOf } from "@/model/stats/readingTallies";
import { YearFiguresViewModel } from "@/stats/year/YearFiguresViewModel";
import { bookCountText } from "@/text/bookCountText";
import { translate } from "@/text/texts";
import { BarChart } from "@/ui/charts/BarChart";
import { ProgressRingView } from "@/ui/charts/ProgressRingView";
import { pushPage } from "@/ui/navigation/navigator";
import { AssetIcon } from "@/ui/pictures/AssetIcon";
import { useViewModel } from "@/ui/useViewModel";
import { HomeCardFrame } from "./HomeCardFrame";
import styles from "./YearlyStatCard.module.css";

/** The books that were finished this year, and how far that is toward the goal. */
export function YearlyStatCard() {
  const [{ counts, goal }] = useViewModel(() => new YearFiguresViewModel());
  const bars = counts && monthBars(counts);
  const finished = sumOf(counts ?? [], (count) => count);
  const month = new Date().getMonth();
  const subtitle =
    finished > 0
      ? translate("goal.haveRead", [bookCountText(finished)])
      : translate("stat.subtitleNoBooksInThisYear");
  return (
    <HomeCardFrame
      title={translate("stat.yearly.title")}
      subtitle={counts ? subtitle : ""}
      trailing={
        <ProgressRingView progress={goal?.goal ? finished / goal.goal : null} size={50} duration={500} />
      }
      onTap={() => void pushPage("yearly_stat")}
    >
      <div className={styles.months}>
        {bars && finished > 0 && (
          <BarChart
            key={`${finished} ${month}`}
            label={translate("stat.chart.books")}
            items={bars}
            highlightIndex={month}
            height={150}
          />
        )}
        {counts && finished === 0 && <AssetIcon path="images/undraw_visual_data_b1wx.svg" size={150} />}
      </div>
    </HomeCardFrame>
  );
}
