import { formatPriceAveragesByCurrency, formatPriceTotalsByCurrency } from "@/model/purchaseTotals";
import { logError } from "@/platform/log";
import { Debouncer } from "@/state/Debouncer";
import { locate } from "@/state/locator";
import { ViewModel } from "@/state/ViewModel";
import { BookRepo } from "@/storage/books/BookRepo";
import { translate } from "@/text/texts";
import { StatValueBlockRow } from "@/ui/rows/StatValueBlockRow";
import { useViewModel } from "@/ui/useViewModel";

const QUIET_TIME = 100;

class PurchaseSummaryViewModel extends ViewModel<{ total: string; average: string }> {
  private readonly reading = new Debouncer<void>(QUIET_TIME, () => this.read());

  constructor() {
    super({ total: "", average: "" });
  }

  override start(): void {
    this.own(() => this.reading.cancel());
    this.own(locate(BookRepo).changes.listen(() => this.reading.trigger()));
    // The books come first.
    this.reading.trigger();
  }

  private async read(): Promise<void> {
    try {
      await this.latest(
        "purchases",
        () => locate(BookRepo).readPurchases(),
        (purchases) =>
          this.setState({
            total: formatPriceTotalsByCurrency(purchases),
            average: formatPriceAveragesByCurrency(purchases),
          }),
      );
    } catch (error) {
      logError("The purchases can't be read", error);
    }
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
