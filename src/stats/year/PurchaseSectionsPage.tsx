/*
 * Groups a year's purchases by one of two calculators and shows them as a chart above a grouped
 * list. The section id in the arguments is a key of purchaseSections, so the table, the id type
 * and the page's lookup stay in step.
 */
import { useMemo } from "react";
import type { YearPurchaseEntry } from "@/model/stats/bookEntries";
import type { StatCalculator } from "@/model/stats/sections";
import { purchasesIn } from "@/model/stats/yearEntries";
import { purchaseByBookType, purchaseByPlace, purchaseTotals } from "@/model/stats/yearPurchases";
import { bookCountText } from "@/text/bookCountText";
import { translate } from "@/text/texts";
import { PieChartCard } from "@/ui/charts/PieChartCard";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { GroupedList } from "./GroupedList";
import { purchaseKey, renderPurchase } from "./PurchaseBookCard";
import { useGivenYearOfBooks, type YearOfBooks } from "./useYearOfBooks";

declare module "@/ui/navigation/screens" {
  interface Screens {
    purchase_by_sections: { args: YearOfBooks & { section: PurchaseSectionId } };
  }
}

/**
 * With satisfies each calculator is checked against the purchase type while the exact keys are
 * kept; a plain Record annotation would widen the id type below to string.
 */
export const purchaseSections = {
  purchase_by_book_type: purchaseByBookType,
  purchase_by_place: purchaseByPlace,
} satisfies Record<string, StatCalculator<YearPurchaseEntry>>;

/**
 * Follows the table: a calculator added there becomes a valid id here.
 */
export type PurchaseSectionId = keyof typeof purchaseSections;

/** Bought books by their kind, or by where they came from. */
export default function PurchaseSectionsPage(args: ScreenArgs<"purchase_by_sections">) {
  const { year, section: id } = args;
  const books = useGivenYearOfBooks(args);
  const section = useMemo(() => purchaseSections[id](purchasesIn(books, year)), [id, books, year]);
  const groups = useMemo(
    () =>
      section.groups.map((group) => {
        // The total can be an empty text. filter(Boolean) then drops it, leaving the count without
        // a dangling separator.
        const sum = purchaseTotals(group.entries);
        return { ...group, value: [bookCountText(group.entries.length), sum].filter(Boolean).join(" · ") };
      }),
    [section],
  );
  return (
    <AppScaffold
      title={section.title}
      subtitle={translate("stat.subtitleBooksInYear", [String(year)])}
      isWide
      gap={24}
    >
      <PieChartCard title={translate("stat.top5")} parts={section.chartSlices} />
      <GroupedList groups={groups} keyOf={purchaseKey} renderEntry={renderPurchase} />
    </AppScaffold>
  );
}
