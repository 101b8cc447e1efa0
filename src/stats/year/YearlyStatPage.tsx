/*
 * Lets the reader pick a year and shows its chart, goal and sums, followed by its books. One view
 * model supplies the years to choose from, another the month counts and the goal of the chosen
 * year, and the books load on their own below. The chosen year is the state that ties them
 * together: it is also the key of both lower parts, so another choice mounts them afresh instead
 * of leaving them with view models made for the old year.
 */
import { useMemo, useState } from "react";
import { monthBars, mostReadMonth, yearlyMonthlyAverage } from "@/model/stats/months";
import { sumOf } from "@/model/stats/readingTallies";
import { locate } from "@/platform/locator";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { GoalProgressCard } from "@/stats/goals/GoalProgressCard";
import { BookDayRepo } from "@/storage/books/BookDayRepo";
import { bookCountText } from "@/text/bookCountText";
import { translate } from "@/text/texts";
import { YearRecordDropdown } from "@/ui/fields/YearRecordDropdown";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { StatValueBlockRow } from "@/ui/rows/StatValueBlockRow";
import { useViewModel } from "@/ui/useViewModel";
import { MonthlyChart } from "./MonthlyChart";
import { askForYearlyGoal } from "./setYearlyGoal";
import { YearBooks } from "./YearBooks";
import { YearFiguresViewModel } from "./YearFiguresViewModel";
import styles from "./YearlyStatPage.module.css";

declare module "@/ui/navigation/screens" {
  interface Screens {
    yearly_stat: object;
  }
}

/** From the first year with a finished book to the present one. */
class YearsViewModel extends SummaryViewModel<{ years: readonly { year: number }[] | null }> {
  constructor() {
    super({ years: null });
  }

  override start(): void {
    this.follow(locate(BookDayRepo).changes);
    super.start();
  }

  protected async load() {
    const first = (await locate(BookDayRepo).doneYears()).at(-1);
    const present = new Date().getFullYear();
    // Relies on `doneYears` giving the latest year first, so that its last item is the earliest.
    // With 2023 as the first year and 2026 as the present one, the count is 3 + 1 = 4 and the
    // years run from 2026 - 4 + 1 = 2023 to 2026. A first year after the present one still gives
    // one entry, the present; no finished book gives none.
    const count = first === undefined ? 0 : Math.max(present - first, 0) + 1;
    return { years: Array.from({ length: count }, (_, index) => ({ year: present - count + 1 + index })) };
  }
}

/** What the reader finished in a year, and what that adds up to. */
export default function YearlyStatPage() {
  // Read once, when the page is mounted: if it stays open over New Year, it keeps its year until
  // another is chosen.
  const [year, setYear] = useState(() => new Date().getFullYear());
  // Null means not loaded yet, and the dropdown then stands there with no records. It is left out
  // only when the list is known to be empty.
  const [{ years }] = useViewModel(() => new YearsViewModel());
  return (
    <AppScaffold
      title={translate("stat.yearly.title")}
      subtitle={translate("stat.yearly.subtitle")}
      isWide
      gap={24}
    >
      {years?.length !== 0 && (
        <div className={styles.year}>
          <YearRecordDropdown records={years ?? []} year={year} onSelect={(chosen) => setYear(chosen.year)} />
        </div>
      )}
      <YearFigures key={year} year={year} />
      <YearBooks key={`books ${year}`} year={year} />
    </AppScaffold>
  );
}

/** They are there at once: nothing of them needs the books themselves. */
function YearFigures({ year }: { year: number }) {
  const [{ counts, goal }] = useViewModel(() => new YearFiguresViewModel(year));
  const bars = useMemo(() => counts && monthBars(counts), [counts]);
  // Unknown counts also add up to 0, which is why the text for a year without books asks for
  // `counts` as well.
  const finished = sumOf(counts ?? [], (count) => count);
  // Shown with one decimal at most: 1.1666 times 10 rounds to 12, which gives 1.2.
  const average = yearlyMonthlyAverage(finished, year);
  const best = mostReadMonth(bars ?? []);
  return (
    <>
      <MonthlyChart label={translate("stat.chart.books")} year={year} bars={bars} />
      {counts && finished === 0 && <p className={styles.empty}>{translate("stat.subtitleNoBooks")}</p>}
      <div className={styles.goal}>
        <GoalProgressCard
          unit="bookCount"
          target={goal?.goal ?? null}
          progress={finished}
          duration={2000}
          onTap={() => void askForYearlyGoal(year, goal?.goal ?? 0)}
        />
      </div>
      <StatValueBlockRow
        values={[
          { label: translate("stat.yearly.sum"), value: bookCountText(finished) },
          { label: translate("stat.yearly.avg"), value: bookCountText(Math.round(average * 10) / 10) },
          {
            label: translate("stat.yearly.mostReadMonth"),
            value: best ? `${best.valueText} / ${best.label}` : "-",
          },
        ]}
      />
    </>
  );
}
