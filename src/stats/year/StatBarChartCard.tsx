import { faCircleChevronRight } from "@fortawesome/free-solid-svg-icons";
import { type MonthlyItem, monthsElapsedInYear } from "@/model/stats/months";
import { sumOf } from "@/model/stats/readingTallies";
import { CardBox } from "@/ui/cards/CardBox";
import { BarChart } from "@/ui/charts/BarChart";
import { Icon } from "@/ui/icons/Icon";
import styles from "./StatBarChartCard.module.css";

interface StatBarChartCardProps {
  title: string;
  /** The sum of the year; empty when the year has nothing. */
  value: string;
  /** What stands there then. */
  emptyText: string;
  year: number;
  bars: readonly MonthlyItem[];
  onTap: () => void;
}

/** A figure of the year with its months, and the way to the page behind it. */
export function StatBarChartCard({ title, value, emptyText, year, bars, onTap }: StatBarChartCardProps) {
  if (!value) {
    return (
      <CardBox className={styles.card} radius={16} padding={16} shadowOpacity={0}>
        <p className={styles.title}>{title}</p>
        <p className={styles.empty}>{emptyText}</p>
      </CardBox>
    );
  }
  return (
    <CardBox className={styles.card} radius={16} padding={16} shadowOpacity={0.05} onTap={onTap}>
      <p className={styles.title}>
        {title}
        <Icon className={styles.more} icon={faCircleChevronRight} size={20} />
      </p>
      <p className={styles.value}>{value}</p>
      {sumOf(bars, (bar) => bar.value) > 0 && (
        <BarChart
          label={title}
          items={[...bars]}
          highlightIndex={monthsElapsedInYear(year) - 1}
          height={150}
        />
      )}
    </CardBox>
  );
}
