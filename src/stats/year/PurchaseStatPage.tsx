/*
 * Sums up a year's purchases in a monthly chart, a total, the dearest and cheapest books, and
 * charts by section, then lists them month by month. All of it derives from one array of purchases
 * taken from the year's books. A tap on a section chart opens its page with the same year and
 * books.
 */
import { useMemo } from "react";
import { greatestBy, smallestBy } from "@/model/greatestBy";
import { purchasesIn } from "@/model/stats/yearEntries";
import { priceOf, purchaseBars, purchaseMonth, purchaseTotals } from "@/model/stats/yearPurchases";
import { bookCountText } from "@/text/bookCountText";
import { translate } from "@/text/texts";
import { PieChartCard } from "@/ui/charts/PieChartCard";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { StatValueBlockRow } from "@/ui/rows/StatValueBlockRow";
import { BookValueCard } from "./BookValueCard";
import { CardStrip } from "./CardStrip";
import { MonthList } from "./MonthList";
import { MonthlyChart } from "./MonthlyChart";
import { priceText, purchaseKey, renderPurchase } from "./PurchaseBookCard";
import { useGivenYearOfBooks, type YearOfBooks } from "./useYearOfBooks";
import styles from "./yearPages.module.css";
import { openYearSection, type PurchaseSectionId, purchaseSections } from "./yearSections";

declare module "@/ui/navigation/screens" {
  interface Screens {
    purchase_stat: { args: YearOfBooks };
  }
}

/** What the reader paid for books in a year. */
export default function PurchaseStatPage(args: ScreenArgs<"purchase_stat">) {
  const { year } = args;
  const books = useGivenYearOfBooks(args);
  const purchases = useMemo(() => purchasesIn(books, year), [books, year]);
  // The bars serve twice: as the chart's columns and as the months of the list below.
  const bars = useMemo(() => purchaseBars(purchases), [purchases]);
  // Matches purchases to bars by month number, so purchaseMonth must count months as the bars'
  // ordinal does. Purchases keep their order within a month, and a month without any gets an empty
  // list, which MonthList leaves out.
  const months = useMemo(
    () =>
      bars.map((month) => ({
        month,
        entries: purchases.filter((entry) => purchaseMonth(entry) === month.ordinal),
      })),
    [bars, purchases],
  );
  // Picks the wording of the subtitle; the chart and the list deal with having no purchases
  // themselves.
  const isEmpty = purchases.length === 0;
  // Without purchases neither is found, and the cards and section charts below are skipped. With a
  // single purchase both are the same object, so the check by identity shows one card instead of
  // two with the same book.
  const [dearest, cheapest] = [greatestBy(purchases, priceOf), smallestBy(purchases, priceOf)];
  return (
    <AppScaffold
      title={translate("stat.purchase.title")}
      subtitle={translate(isEmpty ? "stat.purchase.subtitleEmpty" : "stat.purchase.subtitle", [String(year)])}
      isWide
    >
      <MonthlyChart label={translate("stat.chart.price")} year={year} bars={bars} />
      <div className={styles.values}>
        <StatValueBlockRow
          values={[
            {
              label: translate("stat.purchase.sum"),
              value: purchaseTotals(purchases) || "-",
              subText: bookCountText(purchases.length),
            },
          ]}
        />
      </div>
      {dearest && cheapest && (
        <>
          <BookValueCard
            book={dearest.book}
            label={translate("stat.purchase.mostExpensiveBook")}
            value={priceText(dearest)}
          />
          {cheapest !== dearest && (
            <BookValueCard
              book={cheapest.book}
              label={translate("stat.purchase.cheapestBook")}
              value={priceText(cheapest)}
            />
          )}
          <CardStrip>
            {Object.entries(purchaseSections).map(([id, calculate]) => {
              // Runs on each render for every section, over the purchases already picked for the
              // year. Object.entries gives the ids as plain strings, hence the cast when a chart
              // is tapped.
              const section = calculate(purchases);
              return (
                <PieChartCard
                  key={id}
                  title={section.title}
                  parts={section.chartSlices}
                  onTap={() => openYearSection(id as PurchaseSectionId, { year, books })}
                />
              );
            })}
          </CardStrip>
        </>
      )}
      <MonthList months={months} keyOf={purchaseKey} renderEntry={renderPurchase} />
    </AppScaffold>
  );
}
