import { translate } from "@/text/texts";
import { bookTypeLabel } from "../books/BookType";
import { formatPriceTotalsByCurrency } from "../books/purchaseTotals";
import type { YearPurchaseEntry } from "./bookEntries";
import { buildChartSlices } from "./chartSlices";
import { type MonthlyItem, monthBars } from "./months";
import { sumOf } from "./readingTallies";
import type { StatCalculator } from "./sections";

/** What was paid for books in a year. Heights and ranks compare plain numbers, whatever the currencies. */

export const priceOf = ({ purchase }: YearPurchaseEntry) => purchase.price;

export function purchaseTotals(entries: readonly YearPurchaseEntry[]): string {
  return formatPriceTotalsByCurrency(entries.map(({ purchase }) => purchase));
}

export function purchaseMonth({ purchase }: YearPurchaseEntry): number {
  return new Date(purchase.purchasedAt).getMonth() + 1;
}

export function purchaseBars(entries: readonly YearPurchaseEntry[]): MonthlyItem[] {
  return monthBars().map((bar) => {
    const ofMonth = entries.filter((entry) => purchaseMonth(entry) === bar.ordinal);
    return {
      ...bar,
      value: sumOf(ofMonth, priceOf),
      valueText: ofMonth.length > 0 ? purchaseTotals(ofMonth) : "-",
    };
  });
}

function sectionBy(
  kind: "byBookType" | "byPlace",
  keyOf: (entry: YearPurchaseEntry) => string,
  labelOf: (key: string) => string,
): StatCalculator<YearPurchaseEntry> {
  return (entries) => {
    const byKey = new Map<string, YearPurchaseEntry[]>();
    for (const entry of entries) {
      const known = byKey.get(keyOf(entry));
      if (known) known.push(entry);
      else byKey.set(keyOf(entry), [entry]);
    }
    const groups = [...byKey]
      .map(([key, list]) => ({ label: labelOf(key), entries: list, sum: sumOf(list, priceOf) }))
      .sort((a, b) => b.sum - a.sum);
    return {
      title: translate(`stat.purchase.${kind}`),
      listLabel: translate("stat.top5"),
      chartSlices: buildChartSlices(groups.slice(0, 5).map(({ label, sum }) => ({ label, value: sum }))),
      valueRows: [],
      entries,
      groups,
    };
  };
}

export const purchaseByBookType = sectionBy("byBookType", ({ book }) => book.value.bookType, bookTypeLabel);
export const purchaseByPlace = sectionBy(
  "byPlace",
  ({ purchase }) => purchase.from,
  (place) => place || translate("stat.purchase.noPlace"),
);
