/*
 * Lists the purchases of a book in the order kept in the settings and turns what the reader does
 * into edit functions for `onChange`. Adding and changing go through the input page and end in
 * putEntry, while deleting calls removeEntry straight from the card. Sorting makes a copy, so a
 * position on the screen says nothing about the place in the stored list. The edits therefore pass
 * the purchase itself and not its index.
 */
import { PurchaseModel } from "@/model/books/PurchaseModel";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { formatUserDate } from "@/text/dates";
import type { TextKeyIn } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { SortSelector } from "@/ui/choices/SortSelector";
import { pushPage } from "@/ui/navigation/navigator";
import { storeSetting } from "@/ui/settings/storeSetting";
import { LogEntryCard } from "../log/LogEntryCard";
import { LogSection } from "../log/LogSection";
import { type ChangeLog, type LogProps, putEntry, removeEntry } from "../log/logEntries";
import { purchaseSortKeys, sortPurchases } from "./purchaseOrders";

/** The purchases of a book, in the reader's order. */
export function PurchaseListSection({ entries, onChange, isCompact }: LogProps<PurchaseModel>) {
  // The selector only stores the new key. The list gets its order from the same setting, so there
  // is no second copy of it to keep in step.
  const { bookPurchaseLogSortType: sortKey, dateFormat } = useSettings();
  const text = (key: TextKeyIn<"books.purchases">) => translate(`books.purchases.${key}`);
  return (
    <LogSection name="books.purchases" isCompact={isCompact} onAdd={() => enterPurchase(null, onChange)}>
      {entries.length > 0 && (
        <SortSelector
          title={translate("selectSortMethod")}
          options={purchaseSortKeys.map((key) => text(`sort.${key}`))}
          selectedIndex={purchaseSortKeys.indexOf(sortKey as (typeof purchaseSortKeys)[number])}
          onSelect={(index) => storeSetting("bookPurchaseLogSortType", purchaseSortKeys[index]!)}
        />
      )}
      {sortPurchases(entries, sortKey).map((purchase, index) => (
        <LogEntryCard
          key={String(index)}
          facts={[
            { label: text("purchasedAt"), value: formatUserDate(purchase.purchasedAt, dateFormat) },
            { label: text("from"), value: purchase.from },
            { label: text("price"), value: purchase.priceText() },
            { label: text("memo"), value: purchase.memo },
          ]}
          onEdit={() => enterPurchase(purchase, onChange)}
          onDelete={() => onChange((purchases) => removeEntry(purchases, purchase))}
        />
      ))}
    </LogSection>
  );
}

/** Opens the page on which a purchase is changed, or a new one is entered. */
function enterPurchase(purchase: PurchaseModel | null, onChange: ChangeLog<PurchaseModel>): void {
  // Read through the locator because this runs on a tap, where hooks cannot be called. Only a new
  // purchase takes this currency; an existing one keeps its own.
  const currencyCode = locate(SettingsBloc).settings.latestCurrencyCode;
  pushPage("book_purchase_log_input", {
    title: translate(purchase ? "books.purchases.edit" : "books.purchases.add"),
    purchase: purchase ?? new PurchaseModel({ currencyCode }),
    // `purchases` is the list at the time of saving, not at the time the page was opened. With
    // `purchase` null the entry goes to the end, otherwise into its old place. The answer of
    // `onChange` is returned so that the input page learns of a failure.
    onSave: (entered) => onChange((purchases) => putEntry(purchases, purchase, entered)),
  });
}
