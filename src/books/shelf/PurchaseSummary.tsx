import { formatPriceAveragesByCurrency, formatPriceTotalsByCurrency } from "@/model/books/purchaseTotals";
import { locate } from "@/platform/locator";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { BookRepo } from "@/storage/books/BookRepo";
import { translate } from "@/text/texts";
import { StatValueBlockRow } from "@/ui/rows/StatValueBlockRow";
import { useViewModel } from "@/ui/useViewModel";

/** How long the books of the page have to themselves: they come first. */
const HEAD_START = 100;

class PurchaseSummaryViewModel extends SummaryViewModel<{ total: string; average: string }> {
  constructor() {
    // Blanks keep the place until the sums are known.
    super({ total: "\u00a0", average: "\u00a0" });
  }

  override start(): void {
    this.follow(locate(BookRepo).changes);
    this.after(HEAD_START, () => super.start());
  }

  protected async load() {
    const purchases = await locate(BookRepo).readPurchases();
    return {
      total: formatPriceTotalsByCurrency(purchases),
      average: formatPriceAveragesByCurrency(purchases),
    };
  }
}

/** What all bought books cost. */
export function PurchaseSummary() {
  const [{ total, average }] = useViewModel(() => new PurchaseSummaryViewModel());
  return (
    <StatValueBlockRow
      values={[
        { label: translate("books.purchased.sum"), value: total || "-" },
        { label: translate("books.purchased.avg"), value: average || "-" },
      ]}
    />
  );
}
