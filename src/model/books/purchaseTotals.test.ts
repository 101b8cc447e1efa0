/*
 * Checks grouping by currency, with sums and averages in order of first occurrence.
 */
import { expect, test } from "vitest";
import { PurchaseModel } from "./PurchaseModel";
import { formatPriceAveragesByCurrency, formatPriceTotalsByCurrency } from "./purchaseTotals";

test("each currency has its own total; a price without one counts in the reader's", () => {
  const purchases = (
    [
      [3.5, "EUR"],
      [1000, "JPY"],
      [2, "EUR"],
      [5, null],
      [5, ""],
      [1, "USD"],
      [0, "GBP"],
    ] as const
  ).map(([price, currencyCode]) => new PurchaseModel({ price, currencyCode }));
  // Both 5s without a code join the 1 USD, as dollars are the default here; the pounds add up to 0
  // and are left out.
  expect(formatPriceTotalsByCurrency(purchases)).toBe("€5.50 + ¥1,000 + $11.00");
  // Dollars: 11 / 3 = 3.67.
  expect(formatPriceAveragesByCurrency(purchases)).toBe("€2.75 + ¥1,000 + $3.67");
  expect(formatPriceTotalsByCurrency([])).toBe("");
});
