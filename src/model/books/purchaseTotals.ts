import { defaultCurrencyCode } from "@/text/currencies";
import { formatMoney } from "@/text/money";
import type { PurchaseModel } from "./PurchaseModel";

/** The prices in each currency, in the order in which these first occur. Currencies are never added together. */
function pricesByCurrency(purchases: readonly PurchaseModel[]): [code: string, prices: number[]][] {
  const prices = new Map<string, number[]>();
  for (const { price, currencyCode } of purchases) {
    const code = currencyCode || defaultCurrencyCode();
    const known = prices.get(code);
    if (known) known.push(price);
    else prices.set(code, [price]);
  }
  return [...prices];
}

const sum = (prices: readonly number[]) => prices.reduce((total, price) => total + price, 0);

function formatAmounts(amounts: readonly [code: string, amount: number][]): string {
  return amounts
    .filter(([, amount]) => amount > 0)
    .map(([code, amount]) => formatMoney(amount, code))
    .join(" + ");
}

/** What was paid in all, "$12.50 + €8.00"; empty when nothing was paid. */
export function formatPriceTotalsByCurrency(purchases: readonly PurchaseModel[]): string {
  return formatAmounts(pricesByCurrency(purchases).map(([code, prices]) => [code, sum(prices)]));
}

/** What one purchase cost on average, in the same form. */
export function formatPriceAveragesByCurrency(purchases: readonly PurchaseModel[]): string {
  return formatAmounts(
    pricesByCurrency(purchases).map(([code, prices]) => [code, sum(prices) / prices.length]),
  );
}
