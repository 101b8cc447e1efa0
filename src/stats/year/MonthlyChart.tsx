import { type MonthlyItem, monthsElapsedInYear } from "@/model/stats/months";
import { sumOf } from "@/model/stats/readingTallies";
import { BarChart } from "@/ui/charts/BarChart";
import { AssetIcon } from "@/ui/pictures/AssetIcon";
import styles from "./MonthlyChart.module.css";

interface MonthlyChartProps {
  /** What it is about, for a screen reader. */
  label: string;
  year: number;
  /** Null until they are known. */
  bars: readonly MonthlyItem[] | null;
}

/** The months of a year; the present one, or the last, is chosen at first. */
export function MonthlyChart({ label, year, bars }: MonthlyChartProps) {
  const total = sumOf(bars ?? [], ({ value }) => value);
  return (
    <div className={styles.chart}>
      {bars && total > 0 && (
        <BarChart
          key={total}
          label={label}
          items={[...bars]}
          highlightIndex={monthsElapsedInYear(year) - 1}
          height={200}
          showValueLabel
          interactive
          animate
        />
      )}
      {bars && total === 0 && <AssetIcon path="images/undraw_visual_data_b1wx.svg" size={250} />}
    </div>
  );
}
