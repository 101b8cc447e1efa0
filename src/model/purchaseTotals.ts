import { defaultCurrencyCode } from "@/text/currencies";
import { formatMoney } from "@/text/money";
import type { PurchaseModel } from "./PurchaseModel";

/** What was paid in each currency, in the order in which these first occur. Currencies are never added together. */
export function sumPricesByCurrency(purchases: readonly PurchaseModel[]): Map<string, number> {
  const sums = new Map<string, number>();
  for (const { price, currencyCode } of purchases) {
    const code = currencyCode || defaultCurrencyCode();
    sums.set(code, (sums.get(code) ?? 0) + price);
  }
  return sums;
}

/** The same as one text, "$12.50 + €8.00"; empty when nothing was paid. */
export function formatPriceTotalsByCurrency(purchases: readonly PurchaseModel[]): string {
  return [...sumPricesByCurrency(purchases)]
    .filter(([, sum]) => sum > 0)
    .map(([code, sum]) => formatMoney(sum, code))
    .join(" + ");
}
